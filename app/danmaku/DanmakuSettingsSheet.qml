import QtQuick
import Kivora.Danmaku
import Kivora.Ui

/// How the comments over a video look, and the search for those of another episode.
SheetFrame {
    id: sheet

    required property VanteloDanmuVideoPlayerState video

    heightFactor: 0.85
    head: SheetHead {
        title: "弹幕设置"
        subtitle: sheet.video?.statusText ?? ""
    }

    DanmakuSearch {
        id: search
        video: sheet.video
        onChosen: sheet.route.close()
    }

    Column {
        x: 16
        width: sheet.width - 32
        spacing: 12
        bottomPadding: 24

        SearchField {
            width: parent.width
            focus: true
            pause: 600
            placeholderText: "搜索影片，手动选择弹幕"
            onSearched: search.search(text)
        }
        AppProgressBar {
            width: parent.width
            value: -1
            visible: search.isBusy
        }
        AppText {
            width: parent.width
            visible: search.note !== ""
            text: search.note
            color: Theme.onSurfaceVariant
            wrapMode: Text.Wrap
        }
        Column {
            width: parent.width
            visible: search.works.length > 0
            spacing: 4

            Repeater {
                model: search.works

                DanmakuWorkRows {
                    width: parent?.width ?? 0
                    finder: search
                    isLast: index === search.works.length - 1
                }
            }
        }
        SegmentedList {
            width: parent.width

            SliderTile {
                title: "字号"
                from: 12
                to: 36
                value: DanmakuSettings.fontSize
                onMoved: value => DanmakuSettings.fontSize = value
            }
            SliderTile {
                title: "不透明度"
                from: 10
                to: 100
                stepSize: 5
                value: DanmakuSettings.opacity
                valueText: value + "%"
                onMoved: value => DanmakuSettings.opacity = value
            }
            SliderTile {
                title: "显示区域"
                from: 25
                to: 100
                stepSize: 25
                value: DanmakuSettings.area
                valueText: value >= 100 ? "全屏" : value + "%"
                onMoved: value => DanmakuSettings.area = value
            }
            SliderTile {
                title: "滚动时长"
                from: 4
                to: 16
                value: DanmakuSettings.duration
                valueText: value + " 秒"
                onMoved: value => DanmakuSettings.duration = value
            }
            SliderTile {
                title: "行高"
                from: 100
                to: 200
                stepSize: 10
                value: DanmakuSettings.lineHeight
                valueText: (value / 100).toFixed(1)
                onMoved: value => DanmakuSettings.lineHeight = value
            }
            SliderTile {
                title: "描边"
                from: 0
                to: 40
                stepSize: 5
                value: DanmakuSettings.stroke
                valueText: (value / 10).toFixed(1)
                onMoved: value => DanmakuSettings.stroke = value
            }
            SwitchTile {
                // In line with the sliders.
                leftPadding: -4
                title: "边框"
                isOn: DanmakuSettings.hasBorder
                onSwitched: value => DanmakuSettings.hasBorder = value
            }
        }
    }
}
