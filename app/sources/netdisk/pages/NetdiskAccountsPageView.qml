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
                // Rows that come before it lies in the list could not be put in order.
                model: parent ? page.drives : null

                SegmentedListItem {
                    id: row

                    required property var item

                    ActionTile {
                        iconName: "cloud"
                        title: row.item.name
                        subtitle: `${row.item.credentials} · ${row.item.isConfigured ? "已配置" : "未配置"}`
                        onClicked: page.open(row.item.id)

                        IconButton {
                            visible: row.item.isConfigured
                            iconName: "delete"
                            isOutlined: true
                            text: "清除"
                            onClicked: page.forget(row.item.id)
                        }
                        Icon {
                            visible: !row.item.isConfigured
                            name: "chevron_right"
                            size: 20
                        }
                    }
                }
            }
        }
    }
}
