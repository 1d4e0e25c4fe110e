import QtQuick
import Kivora.Core
import Kivora.RoomLobby
import Kivora.Ui

/// The first of one's own rooms, or why there are none.
Item {
    id: section

    required property RoomLobbyPage page
    readonly property string shown: page.isLoading ? "loading" : page.errorText !== "" ? "error"
                                  : page.myRoomCount > 0 ? "list" : "empty"

    implicitHeight: shown === "loading" ? 118 : shown === "list" ? cards.height : messagePlace.height

    component Fading: Item {
        opacity: visible ? 1 : 0
        Behavior on opacity { NumberAnimation { duration: Theme.durationMedium } }
    }

    Fading {
        anchors.fill: parent
        visible: section.shown === "loading"

        Loader {
            anchors.centerIn: parent
            active: section.shown === "loading"
            sourceComponent: LoadingSpinner { Accessible.name: "加载中" }
        }
    }
    Fading {
        width: parent.width
        height: messagePlace.height
        visible: section.shown === "error" || section.shown === "empty"

        Loader {
            id: messagePlace

            readonly property bool isError: section.page.errorText !== ""

            width: parent.width
            active: section.shown === "error" || section.shown === "empty"
            sourceComponent: RoomsMessageCard {
                iconName: messagePlace.isError ? "cloud_off" : "movie"
                message: messagePlace.isError ? section.page.errorText : "还没有房间。开一个，把房间码发给 TA 就能一起看"
                actionLabel: messagePlace.isError ? "重试" : "开个房间"
                onActionRequested: messagePlace.isError ? section.page.retry() : Navigator.show("SourcePickerSheet")
            }
        }
    }
    Fading {
        width: parent.width
        height: cards.height
        visible: section.shown === "list"

        Column {
            id: cards

            width: parent.width
            spacing: 12
            move: Transition { NumberAnimation { property: "y"; duration: Theme.durationMedium; easing: Theme.curveInOut } }

            Repeater {
                model: section.page.myRooms

                RoomListCard {
                    required property int index
                    required property var item

                    width: cards.width
                    card: item
                    showsActions: true
                    showsContinue: index === 0
                    onClicked: RoomDoor.join(card.code)
                    onMenuRequested: section.page.openRoomList(false, card.code)
                }
            }
        }
    }
}
