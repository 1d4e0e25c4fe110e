import QtQuick
import Kivora.Core
import Kivora.Ui

/// What somebody wrote, with its pictures.
Column {
    id: body

    /// See partsOfReview.
    required property var parts

    spacing: 12

    Repeater {
        model: body.parts

        Loader {
            id: part

            required property var modelData

            width: body.width
            sourceComponent: modelData.picture ? picture : text

            Component {
                id: text

                MarkdownTextView { text: part.modelData.text }
            }
            Component {
                id: picture

                PressableCard {
                    readonly property size pixels: image.pictureSize
                    /// Upright ones stay lower than the window.
                    readonly property real wanted: pixels.width > 0 ? width * pixels.height / pixels.width : width * 0.6

                    implicitHeight: Math.min(wanted, 480)
                    padding: 0
                    radius: 16
                    text: "查看图片"
                    onClicked: Navigator.show("FullScreenImageViewer", { url: part.modelData.picture })

                    RemoteImage {
                        id: image

                        radius: 16
                        source: part.modelData.picture
                    }
                }
            }
        }
    }
}
