import QtQuick
import Kivora.Ui

Section {
    id: root
    title: AppStrings.text("列表", "Lists")

    readonly property real cell: Math.min(width, 400)

    Sample {
        label: "SegmentedList, NavigationTile"
        SegmentedList {
            width: root.cell

            NavigationTile {
                iconName: "play_arrow"
                title: AppStrings.text("覆盖并播放", "Replace and play")
                subtitle: AppStrings.text("房间只留这一个视频，其他人会立刻同步切过来",
                                          "The room keeps only this video; everybody follows at once")
                isHighlighted: true
            }
            NavigationTile {
                iconName: "playlist_add"
                title: AppStrings.text("追加到播放列表", "Add to the playlist")
                subtitle: AppStrings.text("排在最后", "As the last one")
            }
        }
    }
    Sample {
        label: "SegmentedChoiceBar, PressableCard"
        Column {
            width: root.cell
            spacing: 12

            SegmentedChoiceBar {
                width: parent.width
                options: ["all", "public", "private"]
                selected: "public"
                labelOf: value => ({
                    all: AppStrings.text("全部", "All"),
                    "public": AppStrings.text("公开", "Public"),
                    "private": AppStrings.text("私密", "Private")
                })[value]
                onChosen: value => selected = value
            }
            PressableCard {
                width: parent.width
                AppText { text: AppStrings.text("按一下试试", "Press me") }
            }
        }
    }
    Sample {
        label: "FeatureRow, PillBadge"
        Column {
            width: root.cell

            FeatureRow {
                width: parent.width
                iconName: "history"
                title: AppStrings.text("观看历史", "History")
                subtitle: AppStrings.text("最近看过的视频", "What you watched lately")
                PillBadge { text: "12" }
            }
            FeatureRow { width: parent.width; title: AppStrings.text("关于", "About") }
        }
    }
    Sample {
        label: "SourceOptionRow, MoreSourcesToggle"
        Column {
            width: root.cell

            SourceOptionRow {
                width: parent.width
                iconName: "cloud"
                title: AppStrings.text("网盘资源", "Cloud drive")
                subtitle: AppStrings.text("播放你网盘里保存的影片", "Plays what you keep there")
                isHighlighted: true
            }
            SourceOptionRow {
                width: parent.width
                iconName: "link"
                title: AppStrings.text("直接粘贴链接", "Paste a link")
                subtitle: "mp4, m3u8"
            }
            MoreSourcesToggle { width: parent.width; count: 3; onClicked: isExpanded = !isExpanded }
        }
    }
    Sample {
        label: "SampleVideoTile, ResultSortBar, QueryHighlightText"
        Column {
            width: root.cell
            spacing: 8

            SampleVideoTile {
                width: parent.width
                item: ({ name: AppStrings.text("湖边的清晨", "Morning at the lake"), desc: "02:14" })
            }
            ResultSortBar { width: parent.width; selected: 1; count: 42; onChosen: order => selected = order }
            QueryHighlightText { width: parent.width; content: "【4K】Lake and LAKE 合集"; query: "lake" }
        }
    }
    Sample {
        label: "RoomCardCover, TiltedTagBadge"
        RoomCardCover {
            width: 120; height: 160; radius: 16
            title: "星夜"; detail: "第 3 集"; sourceLabel: "番剧"; tone: "anime"
        }
        RoomCardCover {
            width: 120; height: 160; radius: 16
            title: "周末纪录片之夜大家一起看"; sourceLabel: "B站"; tone: "site"
        }
        RoomCardCover {
            width: 86; height: 115; zoom: 0.72; radius: 12
            title: "网盘"; detail: "movie.mkv"; sourceLabel: "网盘"; tone: "drive"
        }
        TiltedTagBadge { text: "网盘" }
    }
    Sample {
        label: "SkeletonList"
        SkeletonList { width: root.cell }
    }
}
