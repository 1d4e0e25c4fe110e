import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// Something to know, to be careful about, or to be glad of.
SurfaceCard {
    id: notice

    required property var block

    readonly property color ink: block.tone === "warning" ? Theme.onErrorContainer
                               : block.tone === "success" ? Theme.onTertiaryContainer : Theme.onSecondaryContainer

    signal acted(var action)

    radius: 16
    color: block.tone === "warning" ? Theme.errorContainer
         : block.tone === "success" ? Theme.tertiaryContainer : Theme.secondaryContainer

    RowLayout {
        spacing: 12

        Icon {
            Layout.alignment: Qt.AlignTop
            Layout.topMargin: 2
            name: notice.block.tone === "warning" ? "warning" : notice.block.tone === "success" ? "check_circle" : "info"
            size: 18
            color: notice.ink
        }
        ColumnLayout {
            Layout.fillWidth: true
            spacing: 6

            AppText {
                Layout.fillWidth: true
                visible: text !== ""
                text: notice.block.title ?? ""
                color: notice.ink
                font.weight: Font.Bold
                wrapMode: Text.Wrap
            }
            AppText {
                Layout.fillWidth: true
                visible: text !== ""
                text: notice.block.body ?? ""
                color: Qt.alpha(notice.ink, 0.9)
                font.pixelSize: 13
                lineHeight: 1.5
                wrapMode: Text.Wrap
            }
            BlockButtons {
                Layout.fillWidth: true
                Layout.topMargin: 4
                visible: buttons.length > 0
                buttons: notice.block.buttons
                onActed: action => notice.acted(action)
            }
        }
    }
}
