import QtQuick
import QtQuick.Layouts
import Kivora.QuarkBrowser
import Kivora.Ui

/// What was saved of a share, with the way there.
SurfaceCard {
    id: banner

    required property QuarkSharePage page

    visible: page.savedText !== ""
    radius: 16
    color: Theme.primaryContainer

    RowLayout {
        spacing: 12

        Icon {
            name: "check_circle"
            color: Theme.primary
        }
        ColumnLayout {
            Layout.fillWidth: true
            spacing: 2

            AppText {
                text: banner.page.savedText
                color: Theme.onPrimaryContainer
                font.pixelSize: 14
                font.weight: Font.Bold
            }
            AppText {
                Layout.fillWidth: true
                visible: text !== ""
                text: banner.page.savedPlace
                color: Theme.onPrimaryContainer
                font: Theme.bodySmall
                wrapMode: Text.Wrap
                maximumLineCount: 4
            }
        }
        TextButton {
            visible: banner.page.savedPlace !== ""
            iconName: "folder_open"
            text: "打开文件夹"
            onClicked: banner.page.openSavedFolder()
        }
    }
}
