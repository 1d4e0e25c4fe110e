import QtQuick
import Kivora.Chat
import Kivora.Ui

/// The reactions of a room, rising over its picture.
Item {
    id: area

    required property RoomReactions reactions

    Binding {
        target: area.reactions
        property: "area"
        value: Qt.size(area.width, area.height)
    }
    Loader {
        anchors.fill: parent
        active: area.reactions.floating.count > 0
        sourceComponent: FloatingReactionLayer { reactions: area.reactions.floating }
    }
}
