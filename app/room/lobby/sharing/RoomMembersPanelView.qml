import QtQuick
import QtQuick.Layouts
import Kivora.Core
import Kivora.RoomSharing
import Kivora.Ui

/// Who is in a room at this moment.
AppPage {
    id: view

    required property string roomCode
    required property string roomName

    title: roomName || "成员"
    subtitle: page.summary

    RoomMembersPanel {
        id: page
        roomCode: view.roomCode
    }

    PagedListView {
        id: list

        anchors.fill: parent
        sideMargin: 16
        topMargin: 8
        bottomMargin: 24
        pages: page.members
        emptyIcon: "people"
        delegate: SegmentedListItem {
            id: row

            required property int index
            required property var item

            width: list.rowWidth
            isFirst: index === 0
            isLast: index === list.count - 1

            TileInk {
                isTappable: row.item.userId > 0
                text: row.item.name
                horizontalPadding: 16
                verticalPadding: 12
                onClicked: Navigator.show("UserProfilePage", {userId: row.item.userId, username: row.item.name})

                RowLayout {
                    spacing: 14

                    Avatar {
                        size: 40
                        name: row.item.name
                        source: row.item.picture
                        opacity: row.item.isOnline ? 1 : 0.5
                    }
                    TileText {
                        title: row.item.name
                        subtitle: row.item.isOnline ? "在房间里" : "不在房间里"
                    }
                    IconTag {
                        visible: row.item.isOwner
                        iconName: "star"
                        label: "房主"
                    }
                }
            }
        }
    }
}
