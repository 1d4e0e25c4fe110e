import QtQuick
import Kivora.Ui

/// What people ask of each other, said once. Only its button says that it has been read.
AppDialog {
    id: dialog

    icon: "info"
    title: "社区守则提醒"
    onAccepted: route.close(true)
    actions: FilledButton {
        text: "我知道了"
        onClicked: dialog.accepted()
    }

    AppText {
        width: parent.width
        text: "为了营造良好的交流环境，请您："
        wrapMode: Text.Wrap
    }
    Repeater {
        model: [["🤝", "友善交流，相互尊重"], ["🚫", "禁止发送不当、违法内容"],
                ["💬", "使用文明用语，避免争吵"], ["🛡️", "保护个人隐私信息"]]

        Row {
            required property var modelData

            spacing: 12

            AppText {
                id: sign

                text: parent.modelData[0]
                font.pixelSize: 16
            }
            AppText {
                anchors.verticalCenter: sign.verticalCenter
                text: parent.modelData[1]
                color: Theme.onSurfaceVariant
            }
        }
    }
    AppText {
        width: parent.width
        text: "感谢您的配合！"
        font.pixelSize: 14
        font.weight: Font.Medium
        color: Theme.primary
        wrapMode: Text.Wrap
    }
}
