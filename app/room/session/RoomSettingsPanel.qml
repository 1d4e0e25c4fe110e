import QtQuick
import Kivora.Core
import Kivora.RoomPanels
import Kivora.RoomSession
import Kivora.Ui

/// How the person wants to watch and to hear from the others, kept for every room.
RoomPanelSection {
    id: panel

    required property RoomPage page
    readonly property RoomState room: page.state

    title: "观看与聊天"

    SwitchTile {
        visible: !panel.room.isOwner
        title: "自动同步进度"
        subtitle: "跟随房主的播放进度"
        iconName: "sync"
        isOn: panel.room.autoSyncEnabled
        onSwitched: value => panel.page.setAutoSync(value)
    }
    SliderTile {
        visible: !panel.room.isOwner && panel.room.autoSyncEnabled
        title: "同步容差"
        subtitle: "相差超过这么多时才调整"
        from: 1
        to: 10
        value: panel.room.syncToleranceSeconds
        valueText: value + " 秒"
        onMoved: value => panel.page.setSyncTolerance(value)
    }
    SwitchTile {
        title: "显示系统消息"
        subtitle: "谁来了、谁走了、房主做了什么"
        iconName: "notifications"
        isOn: panel.room.showsSystemMessages
        onSwitched: value => panel.page.setShowsSystemMessages(value)
    }
    SwitchTile {
        title: "聊天弹幕"
        subtitle: "大家说的话从画面上飘过"
        iconName: "subtitles"
        isOn: panel.page.showsBullets
        onSwitched: value => panel.page.showsBullets = value
    }
    RoomSpeechSection { speech: panel.page.speech }
    NavMenuTile {
        visible: Navigator.knows(page)
        page: "ReactionEmojiEditorPage"
        title: "互动表情"
        subtitle: "选择自己常用的表情"
        iconName: "add_reaction"
    }
}
