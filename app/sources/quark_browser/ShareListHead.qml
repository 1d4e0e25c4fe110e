import QtQuick
import QtQuick.Layouts
import Kivora.QuarkBrowser
import Kivora.Ui

/// Over the files of a share: how many there are, and where they would be saved.
Column {
    id: head

    required property QuarkSharePage page

    topPadding: 8
    bottomPadding: 8
    spacing: 12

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
