import QtQuick
import Kivora.Core
import Kivora.Ui

/// What somebody wrote, with its pictures.
Column {
    id: body

    /// See partsOfReview.
    required property var parts
    /// See MarkdownTextView.
    property bool isTappable: false

    signal tapped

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

                MarkdownTextView {
                    text: part.modelData.text
                    // All parts together have about as many as one text.
                    mostMarks: Math.max(30, 300 / body.parts.length)
                    isTappable: body.isTappable
                    onTapped: body.tapped()
                }
            }
            Component {
                id: picture

                Item {
                    id: place

                    /// Height to width. Measured once: each size of the frame rounds it a little.
                    property real ratio: 0.6
                    property bool isMeasured: false

                    implicitHeight: frame.height

                    PressableCard {
                        id: frame

                        // Upright ones stay lower than the window.
                        width: Math.min(place.width, Math.max(120, 480 / place.ratio))
                        height: Math.min(width * place.ratio, 480)
                        padding: 0
                        radius: 16
                        text: "查看图片"
                        onClicked: Navigator.show("FullScreenImageViewer", { url: part.modelData.picture })

                        RemoteImage {
                            id: image

                            radius: 16
                            source: part.modelData.picture
                            isCropped: false
                            onStatusChanged: {
                                if (place.isMeasured || pictureSize.width <= 0)
                                    return
                                place.isMeasured = true
                                place.ratio = pictureSize.height / pictureSize.width
                            }
                        }
                    }
                }
            }
        }
    }
}
