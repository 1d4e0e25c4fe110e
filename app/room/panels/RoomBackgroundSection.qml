import QtQuick
import Kivora.RoomPanels
import Kivora.Ui

/// The picture behind the room.
RoomPanelSection {
    id: section

    required property RoomBackground background

    title: "房间背景"

    ActionTile {
        title: section.background.isSet ? "更换房间背景" : "设置房间背景"
        subtitle: "只有你看得到"
        iconName: "wallpaper"
        onClicked: section.background.pick()

        IconButton {
            visible: section.background.isSet
            iconName: "delete"
            text: "移除背景"
            onClicked: section.background.clear()
        }
    }
    SliderTile {
        visible: section.background.isSet
        title: "背景明暗"
        to: 100
        value: section.background.level * 100
        valueText: Math.round(value) + "%"
        onMoved: value => section.background.level = value / 100
    }
}
