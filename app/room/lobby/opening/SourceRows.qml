import QtQuick
import Kivora.Core
import Kivora.RoomLobby
import Kivora.Ui

/// A group of sources; it takes no room while there are none.
Column {
    id: group

    required property string title
    /// Each a SourceOption.
    required property var options
    /// The page of a source that still has to be connected.
    property string unconnectedPage

    visible: rows.count > 0
    spacing: 8

    HomeSectionHeading {
        width: parent.width
        title: group.title
    }
    SegmentedList {
        x: 20
        width: parent.width - 40

        Repeater {
            id: rows
            // Rows that come before it lies in the list could not be put in order.
            model: parent ? group.options : null

            SegmentedListItem {
                id: row

                required property var item

                FeatureRow {
                    title: row.item.title
                    subtitle: row.item.subtitle
                    iconName: row.item.iconName
                    onClicked: Navigator.show(row.item.page, row.item.arguments)

                    AppText {
                        visible: row.item.page === group.unconnectedPage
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
