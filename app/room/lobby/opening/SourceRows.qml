import QtQuick
import Kivora.Core
import Kivora.RoomLobby
import Kivora.Ui

/// A group of sources; it takes no room while there are none.
Column {
    id: group

    required property string title
    required property var options
    /// The page of a source that still has to be connected.
    property string unconnectedPage

    visible: options.length > 0
    spacing: 8

    HomeSectionHeading {
        width: parent.width
        title: group.title
    }
    SegmentedList {
        x: 20
        width: parent.width - 40

        Repeater {
            model: group.options

            SegmentedListItem {
                id: item

                required property var modelData

                FeatureRow {
                    id: row

                    title: item.modelData.title
                    subtitle: item.modelData.subtitle
                    iconName: item.modelData.iconName
                    onClicked: Navigator.show(item.modelData.page, item.modelData.arguments)

                    AppText {
                        visible: item.modelData.page === group.unconnectedPage
                        text: "连接"
                        color: Theme.primary
                        font: Theme.labelLarge
                    }
                    Icon { name: "chevron_right" }
                }
            }
        }
    }
}
