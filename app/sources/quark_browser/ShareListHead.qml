import QtQuick
import QtQuick.Layouts
import Kivora.QuarkBrowser
import Kivora.Ui

/// Over the files of a share: what was saved of them, and where more would go.
Column {
    id: head

    required property QuarkSharePage page

    topPadding: 8
    bottomPadding: 8
    spacing: 12

    SurfaceCard {
        width: parent.width
        visible: head.page.savedText !== ""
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
                    text: head.page.savedText
                    color: Theme.onPrimaryContainer
                    font.pixelSize: 14
                    font.weight: Font.Bold
                }
                AppText {
                    Layout.fillWidth: true
                    visible: text !== ""
                    text: head.page.savedPlace
                    color: Theme.onPrimaryContainer
                    font: Theme.bodySmall
                    wrapMode: Text.Wrap
                    maximumLineCount: 4
                }
            }
            TextButton {
                visible: head.page.savedPlace !== ""
                iconName: "folder_open"
                text: "打开文件夹"
                onClicked: head.page.openSavedFolder()
            }
        }
    }
    AppText {
        width: parent.width
        text: "转存位置：夸克网盘 / kivora"
        color: Theme.onSurfaceVariant
    }
    RowLayout {
        width: parent.width

        Icon {
            name: "check_box"
            isOutlined: true
            size: 20
            color: Theme.onSurfaceVariant
        }
        AppText {
            Layout.fillWidth: true
            text: "文件名"
            font.pixelSize: 14
            font.weight: Font.Bold
        }
        AppText {
            text: "共 " + head.page.itemCount + " 个文件"
            color: Theme.onSurfaceVariant
        }
    }
}
