import QtQuick
import Kivora.Ui

/// Chooses many episodes at once; the numbers themselves stand below it.
Column {
    id: bar

    required property var episodes
    required property Selection selection

    spacing: 4

    AppText {
        width: parent.width
        text: "选择要一起看的集数"
        font: Theme.titleMedium
        Accessible.role: Accessible.Heading
    }
    Row {
        TextButton {
            text: bar.episodes.length <= 10 ? "全部" : "前 10 集"
            onClicked: bar.selection.choose(bar.episodes.slice(0, 10))
        }
        TextButton {
            text: "全选"
            onClicked: bar.selection.choose(bar.episodes)
        }
        TextButton {
            text: "清空"
            onClicked: bar.selection.choose([])
        }
    }
}
