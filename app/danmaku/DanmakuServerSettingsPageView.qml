import QtQuick
import Kivora.Danmaku
import Kivora.Ui

/// Where the comments over videos come from: the client's own server, or one that the person knows.
AppPage {
    id: view

    title: "弹幕API设置"

    DanmakuServerSettingsPage {
        id: page
        onSaved: view.route.close()
    }

    ScrollingBody {
        sideMargin: 16
        spacing: 16

        SegmentedList {
            width: parent.width

            SwitchTile {
                title: "使用默认服务器"
                subtitle: "关闭后可以填写自己的弹幕服务器"
                iconName: "cloud"
                isOn: page.usesDefault
                onSwitched: value => page.usesDefault = value
            }
        }
        AppTextField {
            width: parent.width
            visible: !page.usesDefault
            label: "服务器地址"
            placeholderText: "https://example.com"
            text: page.address
            characters: Qt.ImhUrlCharactersOnly
            onTextEdited: page.address = text
        }
        AppTextField {
            width: parent.width
            visible: !page.usesDefault
            label: "访问令牌"
            text: page.token
            isPassword: true
            secretName: "令牌"
            onTextEdited: page.token = text
        }
        Row {
            spacing: 12

            OutlinedButton {
                text: "测试连接"
                isBusy: page.isTesting
                onClicked: page.testConnection()
            }
            FilledButton {
                text: "保存"
                onClicked: page.save()
            }
        }
    }
}
