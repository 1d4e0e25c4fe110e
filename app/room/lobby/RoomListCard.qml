import QtQuick
import QtQuick.Layouts
import Kivora.RoomLobby
import Kivora.Ui

/// A room over the whole width, with what can be done with it. A press joins it unless the page says otherwise.
RoomCardFrame {
    id: room

    property bool showsActions: false
    property bool showsContinue: false

    text: card.title
    marksPublic: showsActions
    marksOnline: true
    Accessible.description: [card.detail, card.status].filter(text => text !== "").join("，")

    RowLayout {
        Layout.fillWidth: true
        spacing: 8

        RoomSourceBadge {
            visible: room.card.hasTag
            text: room.card.sourceLabel
            tone: room.card.tone
        }
        AppText {
            Layout.fillWidth: true
            text: room.card.detail
            color: Theme.onSurfaceVariant
            font.pixelSize: 12
            Accessible.ignored: true
        }
    }
    RowLayout {
        Layout.fillWidth: true
        Layout.fillHeight: true
        Layout.minimumHeight: 40
        spacing: 6

        RoomCardMemberAvatars {
            visible: room.card.isOnline && room.card.members.length > 0
            members: room.card.members
        }
        AppText {
            Layout.fillWidth: true
            text: room.card.status
            color: room.card.isOnline ? Theme.primary : Theme.onSurfaceVariant
            font.pixelSize: 12
            font.weight: room.card.isOnline ? Font.Bold : Font.Normal
            Accessible.ignored: true
        }
        Loader {
            Layout.preferredHeight: 32
            active: room.showsContinue
            visible: active && !room.isSelecting
            sourceComponent: TonalButton {
                text: "继续看"
                onClicked: RoomDoor.join(room.card.code)
            }
        }
        RoomCardMoreButton {
            visible: room.showsActions && !room.isSelecting
            card: room.card
        }
    }
}
