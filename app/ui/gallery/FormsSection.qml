import QtQuick
import Kivora.Ui

Section {
    id: root
    title: AppStrings.text("表单", "Forms")

    readonly property real cell: Math.min(width, 360)

    Sample {
        label: "NumberField"
        NumberField {
            width: root.cell
            label: AppStrings.text("人数上限", "Members at most")
            value: 20
            from: 2
            to: 100
            onEdited: wanted => value = wanted
        }
    }
    Sample {
        label: "SwitchTile, MenuTile"
        SegmentedList {
            width: root.cell
            SwitchTile {
                iconName: "skip_next"
                title: AppStrings.text("自动播放下一集", "Play the next episode")
                isOn: true
                onSwitched: value => isOn = value
            }
            SwitchTile {
                iconName: "lock"
                title: AppStrings.text("会拒绝更改", "Refuses the change")
                subtitle: AppStrings.text("开关保持原样", "The switch stays as it is")
                isOn: false
            }
            MenuTile {
                id: speed

                iconName: "speed"
                title: AppStrings.text("播放速度", "Playback speed")
                subtitle: "1.0x"
                menu: AppMenu {
                    MenuOptionItem { text: "1.0x"; onTriggered: speed.subtitle = text }
                    MenuOptionItem { text: "1.5x"; onTriggered: speed.subtitle = text }
                }
            }
        }
    }
    Sample {
        label: "SearchField { pause: 500 }"
        Column {
            width: root.cell
            spacing: 8
            SearchField {
                width: parent.width
                pause: 500
                placeholderText: AppStrings.text("搜索影片", "Search films")
                onSearched: result.text = text === "" ? "" : AppStrings.text("搜索：", "Searched: ") + text
            }
            AppText { id: result; color: Theme.onSurfaceVariant }
        }
    }
}
