import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// One hit of a search.
TileInk {
    id: row

    required property var result
    /// Series and films have tall covers.
    required property bool isPoster

    enabled: result.link !== ""
    opacity: enabled ? 1 : 0.72
    text: result.title
    Accessible.description: result.subtitle
    horizontalPadding: 12
    verticalPadding: 12
    implicitHeight: implicitContentHeight + topPadding + bottomPadding

    contentItem: RowLayout {
        spacing: 14

        RemoteImage {
            id: cover

            readonly property Component sign: Rectangle {
                radius: Theme.radiusSmall
                color: Tones.chip

                Icon { anchors.centerIn: parent; name: "movie"; isOutlined: true; size: 28; opacity: 0.6 }
            }

            Layout.alignment: Qt.AlignTop
            Layout.preferredWidth: row.isPoster ? 72 : 128
            Layout.preferredHeight: row.isPoster ? 96 : 72
            radius: Theme.radiusSmall
            source: row.result.coverUrl
            placeholder: sign
            errorView: sign
            Accessible.ignored: true

            // Dark in every theme: it lies on a picture.
            Rectangle {
                x: 4
                y: 4
                width: badge.implicitWidth + 10
                height: 18
                radius: 5
                color: "#99000000"

                AppText {
                    id: badge

                    anchors.centerIn: parent
                    text: row.result.typeLabel
                    color: "white"
                    font.pixelSize: 11
                }
            }
        }
        ColumnLayout {
            spacing: 4

            AppText {
                Layout.fillWidth: true
                text: row.result.title
                font.weight: Font.Bold
                wrapMode: Text.Wrap
                maximumLineCount: 2
                elide: Text.ElideRight
            }
            AppText {
                Layout.fillWidth: true
                visible: text !== ""
                text: row.result.subtitle
                font: Theme.bodySmall
                color: Theme.onSurfaceVariant
                elide: Text.ElideRight
                maximumLineCount: 1
            }
            AppText {
                Layout.fillWidth: true
                visible: text !== ""
                text: row.result.description
                font: Theme.bodySmall
                color: Theme.onSurfaceVariant
                wrapMode: Text.Wrap
                maximumLineCount: 2
                elide: Text.ElideRight
            }
            AppText {
                Layout.fillWidth: true
                visible: row.result.link === ""
                text: "暂时无法生成可解析链接"
                font: Theme.bodySmall
                color: Theme.error
            }
        }
        Icon {
            name: row.result.link === "" ? "block" : "chevron_right"
            color: Theme.onSurfaceVariant
        }
    }
}
