import QtQuick
import Kivora.Ui

Section {
    id: root
    title: AppStrings.text("选择与排序", "Choosing and ordering")

    readonly property real cell: Math.min(width, 400)
    property var episodes: [1, 2, 3, 4, 5]

    Sample {
        label: "PathBar"
        PathBar {
            width: root.cell
            names: [AppStrings.text("全部文件", "All files"), AppStrings.text("电影", "Films"), "2026",
                    AppStrings.text("周五电影夜", "Friday film night")]
        }
    }
    Sample {
        label: "Selection, SelectionBar, SelectionMark"
        Column {
            width: root.cell
            spacing: 4

            Selection { id: chosen; keys: [1, 3]; isActive: true }
            SelectionBar {
                selection: chosen
                all: [1, 2, 3]
                IconButton { iconName: "delete"; text: AppStrings.text("删除", "Delete") }
            }
            Repeater {
                model: 3
                ActionTile {
                    id: file

                    required property int index

                    width: root.cell
                    title: AppStrings.text("第 %1 集.mkv", "Episode %1.mkv").arg(index + 1)
                    iconName: "movie"
                    onClicked: chosen.toggle(index + 1)
                    SelectionMark { selection: chosen; key: file.index + 1 }
                }
            }
        }
    }
    Sample {
        label: "ReorderableList"
        ReorderableList {
            width: root.cell
            height: 300
            model: root.episodes
            onMoved: (from, to) => {
                const next = [...root.episodes]
                next.splice(to, 0, ...next.splice(from, 1))
                root.episodes = next
            }
            delegate: ReorderableRow {
                id: row

                required property int modelData

                ActionTile {
                    isTappable: false
                    title: AppStrings.text("第 %1 集", "Episode %1").arg(row.modelData)
                    subtitle: "24:10"
                }
            }
        }
    }
}
