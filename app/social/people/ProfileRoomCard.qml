import QtQuick
import QtQuick.Layouts
import Kivora.People
import Kivora.RoomLobby
import Kivora.Ui

/// A public room of somebody, to go into; one's own can be deleted from here.
PressableCard {
    id: card

    required property profileRoom item

    component Fact: Row {
        id: fact

        required property string iconName
        required property string text
        property color color: Theme.onSurfaceVariant

        spacing: 4

        Icon {
            anchors.verticalCenter: parent.verticalCenter
            name: fact.iconName
            size: 14
            color: fact.color
        }
        AppText {
            text: fact.text
            font: Theme.bodySmall
            color: fact.color
        }
    }

    radius: 14
    pressedRadius: 10
    padding: 12
    hasLongPress: item.isOwn
    accessibleName: item.name + "，" + item.members
    onClicked: RoomDoor.join(item.code)
    onLongPressed: RoomDoor.leaveOrDelete(item.record)

    RowLayout {
        spacing: 12

        Rectangle {
            implicitWidth: 40
            implicitHeight: 40
            radius: 12
            color: Theme.secondaryContainer

            Icon {
                anchors.centerIn: parent
                name: "meeting_room"
                size: 20
                color: Theme.onSecondaryContainer
            }
        }
        ColumnLayout {
            spacing: 4

            AppText {
                Layout.fillWidth: true
                text: card.item.name
                wrapMode: Text.Wrap
                maximumLineCount: 2
                font.pixelSize: 15
                font.weight: Font.DemiBold
            }
            Row {
                spacing: 12

                Fact {
                    iconName: "people"
                    text: card.item.members
                }
                Fact {
                    iconName: "public"
                    text: "公开"
                    color: Theme.primary
                }
            }
        }
        MenuButton {
            visible: card.item.isOwn
            text: "更多操作"
            popup: AppMenu {
                MenuOptionItem {
                    text: "删除房间"
                    iconName: "delete"
                    isDestructive: true
                    onTriggered: RoomDoor.leaveOrDelete(card.item.record)
                }
            }
        }
        Icon {
            visible: !card.item.isOwn
            name: "chevron_right"
            size: 20
        }
    }
}
