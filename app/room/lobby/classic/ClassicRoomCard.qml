import QtQuick
import QtQuick.Layouts
import Kivora.RoomLobby
import Kivora.Ui

/// A room of the classic home: whose it is and how many are in it.
RoomCardFrame {
    id: room

    /// It arrives with a movement, once.
    property bool isNew: false
    readonly property string sourceLabel: ({ quark: "网盘", pan123: "123网盘", uc: "UC网盘", bilibili: "B站", anime: "番剧",
                                             emby: "Emby" })[card.tag] ?? card.tag

    signal leaveWanted

    text: card.name || "未知房间"
    Accessible.description: card.ownerName
    drawnCover: RoundedBox {
        topLeftRadius: 16
        bottomLeftRadius: 16
        clip: true
        color: Theme.primaryContainer
        endColor: Theme.tertiaryContainer

        Icon {
            anchors { right: parent.right; bottom: parent.bottom; margins: -12 }
            name: "theaters"
            size: 60
            color: Theme.onPrimaryContainer
            opacity: 0.16
        }
        Icon {
            anchors.centerIn: parent
            name: "theaters"
            size: 26
            color: Theme.onPrimaryContainer
            opacity: 0.75
        }
    }
    Component.onCompleted: if (isNew) arrival.start()
    ListView.onReused: if (isNew) arrival.start()

    ParallelAnimation {
        id: arrival

        NumberAnimation {
            target: room; property: "opacity"
            from: 0; to: 1
            duration: Motion.duration(260); easing: Theme.curveOut
        }
        NumberAnimation {
            target: offset; property: "y"
            from: 10; to: 0
            duration: Motion.duration(260); easing: Theme.curveOut
        }
    }
    transform: Translate { id: offset }

    RowLayout {
        Layout.fillWidth: true
        spacing: 5

        RoomSourceBadge {
            Layout.rightMargin: 3
            visible: text !== ""
            text: room.sourceLabel
            tone: room.card.tag === "webdav" ? "plain" : room.card.tone
        }
        Avatar {
            size: 16
            name: room.card.ownerName || "?"
            source: room.card.ownerPicture
        }
        AppText {
            Layout.fillWidth: true
            text: room.card.ownerName || "未知"
            color: Theme.onSurfaceVariant
            font.pixelSize: 12
            Accessible.ignored: true
        }
    }
    RowLayout {
        Layout.fillWidth: true
        Layout.fillHeight: true
        Layout.minimumHeight: 40
        spacing: 5

        Icon {
            name: "people"
            size: 14
            color: Theme.onSurfaceVariant
        }
        AppText {
            Layout.fillWidth: true
            text: room.card.memberCount + AppStrings.text("人", "members")
            color: Theme.onSurfaceVariant
            font.pixelSize: 12
            Accessible.ignored: true
        }
        WaveBarsIndicator {
            visible: room.card.isOnline
            size: 18
        }
        RoomCardMoreButton {
            card: room.card
            isClassic: true
            onLeaveWanted: room.leaveWanted()
        }
    }
}
