import QtQuick
import Kivora.Danmaku
import Kivora.Ui

/// A work that the search has found, and its episodes while it is open.
Column {
    id: work

    required property int index
    /// A DanmakuWork.
    required property var modelData
    required property DanmakuSearch finder
    required property bool isLast
    readonly property bool isOpen: modelData.id === finder.openWork
    readonly property var episodes: isOpen ? finder.episodes : []

    spacing: 4

    SegmentedListItem {
        width: work.width
        isFirst: work.index === 0
        isLast: work.isLast && work.episodes.length === 0

        ActionTile {
            title: work.modelData.title
            subtitle: work.modelData.note
            onClicked: work.finder.toggleWork(work.modelData.id)

            Icon {
                name: work.isOpen ? "expand_less" : "expand_more"
                size: 20
                color: Theme.onSurfaceVariant
            }
        }
    }
    Repeater {
        model: work.episodes

        SegmentedListItem {
            id: episode

            required property int index
            required property var modelData

            width: work.width
            isFirst: false
            isLast: work.isLast && index === work.episodes.length - 1

            ActionTile {
                title: episode.modelData.title
                onClicked: work.finder.choose(episode.index)
            }
        }
    }
}
