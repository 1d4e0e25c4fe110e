import QtQuick
import Kivora.RoomLobby
import Kivora.Ui

/// Rooms as posters beside each other. Arrows move on; a wheel turned sideways does too.
ListView {
    id: strip

    required property PagedListModel rooms

    implicitHeight: 194 + topMargin + bottomMargin
    topMargin: 4
    bottomMargin: 12
    leftMargin: 20
    rightMargin: 20
    spacing: 12
    orientation: ListView.Horizontal
    clip: true
    boundsBehavior: Flickable.StopAtBounds
    model: rooms
    Accessible.role: Accessible.List
    Accessible.name: "大家在看"

    delegate: RoomPosterTile {
        id: tile

        required property int index
        required property var item

        card: item
        Keys.onRightPressed: strip.step(index + 1)
        Keys.onLeftPressed: strip.step(index - 1)
        onActiveFocusChanged: if (activeFocus) strip.positionViewAtIndex(index, ListView.Contain)
    }

    // Posters fade away where more of them follow, and are gone before the edge: a sliver of one looks like a fault.
    component Fade: Rectangle {
        id: fade

        property bool isRight: false

        x: isRight ? strip.width - width : 0
        width: 20
        height: parent.height
        gradient: Gradient {
            orientation: Gradient.Horizontal
            GradientStop { position: 0; color: fade.isRight ? Qt.alpha(Theme.surface, 0) : Theme.surface }
            GradientStop { position: fade.isRight ? 0.6 : 0.4; color: Theme.surface }
            GradientStop { position: 1; color: fade.isRight ? Theme.surface : Qt.alpha(Theme.surface, 0) }
        }
    }

    Fade {
        parent: strip
        visible: !strip.atXBeginning
    }
    Fade {
        parent: strip
        isRight: true
        visible: !strip.atXEnd
    }

    function step(to: int): void {
        if (to < 0 || to >= count)
            return
        positionViewAtIndex(to, ListView.Contain)
        itemAtIndex(to)?.forceActiveFocus(Qt.TabFocusReason)
    }
}
