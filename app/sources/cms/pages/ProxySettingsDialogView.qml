import QtQuick
import Kivora.CmsPages
import Kivora.Ui

/// Which sources are searched by way of the service. Every change holds at once.
AppDialog {
    id: dialog

    required property MultiSourceSearchPage page

    icon: "shield"
    title: "代理设置"
    preferredWidth: 480
    onAccepted: route.close()
    leading: TextButton {
        iconName: "refresh"
        text: "恢复默认"
        onClicked: {
            dialog.page.resetProxySettings()
            dialog.route.close()
        }
    }
    actions: FilledButton {
        focus: true
        iconName: "save"
        text: "保存设置"
        onClicked: dialog.accepted()
    }

    SurfaceCard {
        id: help

        width: parent.width
        visible: dialog.page.proxyHelpVisible
        color: Theme.secondaryContainer
        radius: Theme.radiusLarge

        Column {
            spacing: 8

            Item {
                width: parent.width
                height: 32

                Icon {
                    id: sign

                    anchors.verticalCenter: parent.verticalCenter
                    name: "info"
                    size: 20
                    color: Theme.onSecondaryContainer
                }
                AppText {
                    anchors { left: sign.right; leftMargin: 8; right: close.left; verticalCenter: parent.verticalCenter }
                    text: "什么是代理设置？"
                    color: Theme.onSecondaryContainer
                    font.weight: Font.Bold
                }
                IconButton {
                    id: close

                    anchors { right: parent.right; verticalCenter: parent.verticalCenter }
                    size: 32
                    iconSize: 20
                    iconName: "close"
                    text: "不再显示"
                    contentColor: Theme.onSecondaryContainer
                    onClicked: dialog.page.dismissProxyHelp()
                }
            }
            AppText {
                width: parent.width
                text: "• 使用服务器代理：通过服务器中转请求，可以解决部分网络问题，可以缓存\n"
                      + "• 直接请求：直接访问资源，可能速度更快，但可能会遇到连接问题，不可缓存\n"
                      + "• 建议：优先使用服务器代理，如果访问较慢可以尝试直接请求"
                color: Theme.onSecondaryContainer
                font: Theme.bodySmall
                wrapMode: Text.Wrap
            }
        }
    }
    Column {
        width: parent.width

        Repeater {
            // Rows that stay keep the focus.
            model: dialog.page.engines.length

            SwitchTile {
                required property int index
                readonly property var engine: dialog.page.engines[index]

                width: parent.width
                title: engine.name
                subtitle: engine.usesProxy ? "使用服务器代理访问" : "直接访问（不使用代理）"
                isOn: engine.usesProxy
                onSwitched: value => dialog.page.setEngineProxy(index, value)
            }
        }
    }
}
