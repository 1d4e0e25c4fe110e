import QtQuick
import Kivora.RoomSession
import Kivora.Ui

/// The room's episodes. Closes with the index of the one that was chosen.
SheetFrame {
    id: sheet

    required property var episodes
    required property int currentEpisode
    required property bool canSwitch

    heightFactor: 0.88
    Accessible.name: title.text

    Item {
        width: parent.width
        height: 48

        AppText {
            id: title

            x: 24
            anchors.verticalCenter: parent.verticalCenter
            text: "选择剧集"
            font: Theme.titleLarge
            Accessible.role: Accessible.Heading
        }
        IconButton {
            anchors { right: parent.right; rightMargin: 12; verticalCenter: parent.verticalCenter }
            iconName: "close"
            text: "关闭"
            onClicked: sheet.route.close()
        }
    }
    Divider { width: parent.width }
    ListView {
        id: list

        width: parent.width
        height: Math.min(contentHeight + 16, sheet.availableHeight - 49)
        topMargin: 8
        bottomMargin: 8
        clip: true
        focus: true
        boundsBehavior: Flickable.StopAtBounds
        model: sheet.episodes
        currentIndex: sheet.currentEpisode
        onHeightChanged: positionViewAtIndex(sheet.currentEpisode, ListView.Center)

        delegate: EpisodeTile {
            required property var modelData
            required property int index

            width: list.width
            number: modelData.number ?? index + 1
            name: modelData.name
            isCurrent: index === sheet.currentEpisode
            enabled: sheet.canSwitch || isCurrent
            onClicked: isCurrent ? sheet.route.close() : sheet.route.close(index)
        }
    }
}
