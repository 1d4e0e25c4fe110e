import QtQuick
import Kivora.Player
import Kivora.Ui

/// Where the video is and how far it is loaded. The bar is thin, but a wide strip around it takes the pointer,
/// and the time under the pointer is told before it is pressed.
Item {
    id: root

    required property VanteloVideoPlayerState player
    readonly property bool canSeek: player.allowSeek && player.duration > 0
    // What changes has the window painted anew, even where it is hidden.
    readonly property bool isFollowing: visible && player.duration > 0
    // And so would each hundredth of a pixel.
    readonly property int played: isFollowing ? pixels(player.seeking.displayedPosition) : 0
    readonly property int buffered: isFollowing ? pixels(player.buffered) : 0
    readonly property bool isActive: canSeek && (area.containsMouse || area.pressed)

    function pixels(position: real): int {
        return Math.round(width * Math.min(1, position / player.duration))
    }

    implicitHeight: 28
    Accessible.role: Accessible.Slider
    Accessible.name: AppStrings.text("播放进度", "Position")

    Rectangle {
        anchors.verticalCenter: parent.verticalCenter
        width: parent.width
        height: root.isActive ? 6 : 3.5
        radius: height / 2
        color: Qt.alpha(PlayerColours.content, 0.25)
        Behavior on height { NumberAnimation { duration: Theme.durationShort } }

        Rectangle {
            width: root.buffered
            height: parent.height
            radius: parent.radius
            color: Qt.alpha(PlayerColours.accent, 0.4)
        }
        Rectangle {
            width: root.played
            height: parent.height
            radius: parent.radius
            color: PlayerColours.accent
        }
    }
    Rectangle {
        x: root.played - width / 2
        anchors.verticalCenter: parent.verticalCenter
        width: 14
        height: 14
        radius: 7
        color: PlayerColours.accent
        scale: area.pressed ? 1.3 : 1
        Behavior on scale { NumberAnimation { duration: Theme.durationShort } }

        Rectangle {
            anchors.centerIn: parent
            z: -1
            width: 34
            height: 34
            radius: 17
            color: PlayerColours.accent
            opacity: root.isActive ? 0.25 : 0
            Behavior on opacity { NumberAnimation { duration: Theme.durationShort } }
        }
    }

    // The time under the pointer.
    Rectangle {
        x: Math.max(0, Math.min(root.width - width, area.place * root.width - width / 2))
        y: -height - 2
        width: timeText.implicitWidth + 16
        height: 26
        radius: Theme.radiusSmall
        color: PlayerColours.shade(0.75)
        visible: root.isActive

        AppText {
            id: timeText
            anchors.centerIn: parent
            text: PlayerText.time(area.place * root.player.duration)
            color: PlayerColours.content
            font.pixelSize: 13
        }
    }

    MouseArea {
        id: area

        readonly property real place: width > 0 ? Math.max(0, Math.min(1, mouseX / width)) : 0

        anchors.fill: parent
        enabled: root.canSeek
        hoverEnabled: true
        preventStealing: true
        cursorShape: Qt.PointingHandCursor
        onPressed: root.player.seeking.onProgressDragStart(place * root.player.duration)
        onPositionChanged: if (pressed) root.player.seeking.onProgressDragUpdate(place * root.player.duration)
        onReleased: root.player.seeking.onProgressSeek(place * root.player.duration)
        onCanceled: root.player.seeking.cancelDrag()
    }
}
