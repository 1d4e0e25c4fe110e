import QtQuick
import Kivora.AdminConsole
import Kivora.Ui

AppPage {
    title: "管理员控制台"

    AdminConsolePage { id: page }

    ScrollingBody {
        spacing: 16

        Repeater {
            model: page.sections

            NavMenuSection {
                id: section

                required property var modelData

                width: parent.width
                title: section.modelData.title

                Repeater {
                    model: section.modelData.entries

                    SegmentedListItem {
                        id: item

                        required property var modelData

                        NavMenuTile {
                            iconName: item.modelData.icon
                            title: item.modelData.title
                            subtitle: item.modelData.subtitle
                            page: item.modelData.page
                        }
                    }
                }
            }
        }
    }
}
