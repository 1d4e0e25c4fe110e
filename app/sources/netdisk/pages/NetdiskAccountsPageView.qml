import QtQuick
import Kivora.NetdiskPages
import Kivora.Ui

AppPage {
    id: view

    title: "网盘账号"

    NetdiskAccountsPage { id: page }

    ScrollingBody {
        NavMenuSection {
            width: parent.width
            title: "网盘账号"

            Repeater {
                model: page.drives

                SegmentedListItem {
                    id: item

                    required property var modelData

                    ActionTile {
                        iconName: "cloud"
                        title: item.modelData.name
                        subtitle: `${item.modelData.credentials} · ${item.modelData.isConfigured ? "已配置" : "未配置"}`
                        onClicked: page.open(item.modelData.id)

                        IconButton {
                            visible: item.modelData.isConfigured
                            iconName: "delete"
                            isOutlined: true
                            text: "清除"
                            onClicked: page.forget(item.modelData.id)
                        }
                        Icon {
                            visible: !item.modelData.isConfigured
                            name: "chevron_right"
                            size: 20
                        }
                    }
                }
            }
        }
    }
}
