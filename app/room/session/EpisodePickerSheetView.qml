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
    Accessible.name: "选择剧集"
    head: SheetHead { title: "选择剧集" }
    Divider { width: parent.width }
    AppListView {
        id: list

        width: parent.width
        height: Math.min(contentHeight + 16, sheet.availableHeight - 1)
        topMargin: 8
        bottomMargin: 8
        focus: true
        model: sheet.episodes
        currentIndex: sheet.currentEpisode
        onHeightChanged: positionViewAtIndex(sheet.currentEpisode, ListView.Center)

        delegate: EpisodeTile {
            required property var modelData
            required property int index

            width: list.rowWidth
            number: modelData.number ?? index + 1
            name: modelData.name
            isCurrent: index === sheet.currentEpisode
            enabled: sheet.canSwitch || isCurrent
            onClicked: isCurrent ? sheet.route.close() : sheet.route.close(index)
        }
    }
}
