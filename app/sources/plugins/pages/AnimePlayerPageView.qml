import QtQuick
import QtQuick.Layouts
import Kivora.Core
import Kivora.Player
import Kivora.PluginsPages
import Kivora.Ui
import Kivora.VideoPage

/// A title that a rule has found on its site.
PlayerAbovePage {
    id: view

    required property string pluginName
    required property string url

    isTitleShown: scroller.contentY > 60
    hasSheet: true
    wideFrom: 600
    playerShare: 0.65
    spacing: 16
    player: film.item as VanteloVideoPlayer
    watched: page.watched

    AnimePlayerPage {
        id: page

        pluginName: view.pluginName
        url: view.url
        title: view.title
    }

    stage: [
        Loader {
            id: film

            anchors.fill: parent
            active: page.videoUrl !== "" || page.isGoingOn
            focus: true
            sourceComponent: VanteloVideoPlayer {
                videoUrl: page.videoUrl
                title: page.videoTitle
                startPosition: page.startPosition
                hostFindsAddresses: true
                isAddressPending: page.isGoingOn
                onRetryWanted: page.searchAgain()
                showBackButton: false
            }
        },
        Column {
            anchors.centerIn: parent
            width: parent.width - 32
            visible: !film.active
            spacing: 12

            LoadingSpinner {
                anchors.horizontalCenter: parent.horizontalCenter
                visible: page.isParsing
                label: "正在解析视频"
                color: PlayerColours.content
            }
            Icon {
                anchors.horizontalCenter: parent.horizontalCenter
                visible: !page.isParsing
                name: "play_circle"
                isOutlined: true
                size: 64
                color: Qt.alpha(PlayerColours.content, 0.7)
            }
            AppText {
                width: parent.width
                text: page.isParsing ? "正在解析视频" : "选择剧集开始播放"
                color: PlayerColours.content
                horizontalAlignment: Text.AlignHCenter
            }
            AppText {
                width: parent.width
                visible: page.isParsing && text !== ""
                text: page.episodeName
                color: PlayerColours.quietContent
                horizontalAlignment: Text.AlignHCenter
            }
        }
    ]

    Column {
        width: parent.width
        spacing: 8

        AppText {
            width: parent.width
            text: view.title
            font.pixelSize: 20
            font.weight: Font.Bold
            wrapMode: Text.Wrap
            maximumLineCount: 4
            elide: Text.ElideRight
            Accessible.role: Accessible.Heading
        }
        RowLayout {
            width: parent.width
            spacing: 6

            Icon {
                name: page.episodeName === "" ? "touch_app" : "play_arrow"
                size: 18
                color: Theme.primary
            }
            AppText {
                Layout.fillWidth: true
                text: page.status
                color: Theme.onSurfaceVariant
                wrapMode: Text.Wrap
                maximumLineCount: 2
                elide: Text.ElideRight
            }
        }
    }
    Flow {
        width: parent.width
        spacing: 8

        OptionMenuButton {
            enabled: page.lines.length > 1
            iconName: "route"
            label: "切换线路"
            options: page.lines
            selected: page.lineIndex
            onPicked: index => page.lineIndex = index
        }
        Row {
            // Two come and go with the video. They stand last, so that nothing moves below the pointer, and the
            // episodes stay where they are.
            width: 5 * favorite.width

            IconButton {
                id: favorite

                text: page.watched.isFavorite ? "取消收藏" : "收藏"
                onClicked: page.watched.favor()

                FavoriteHeartIcon {
                    anchors.centerIn: parent
                    size: 20
                    isOn: page.watched.isFavorite
                }
            }
            IconButton {
                iconSize: 20
                iconName: "info"
                isOutlined: true
                text: "查看日志"
                onClicked: page.openLog()

                Badge {
                    anchors { right: parent.right; top: parent.top; margins: 7 }
                    visible: page.log.count > 0
                    color: Theme.primary
                }
            }
            IconButton {
                visible: page.lines.length > 0 && Navigator.knows("DownloadEpisodePicker")
                iconSize: 20
                iconName: "download"
                text: "下载本线路"
                onClicked: page.download()
            }
            IconButton {
                visible: page.videoUrl !== ""
                iconSize: 20
                iconName: "group_add"
                text: "创建观影房间"
                onClicked: page.createRoom()
            }
            IconButton {
                visible: page.videoUrl !== ""
                iconSize: 20
                iconName: "playlist_add"
                text: "导入到房间"
                onClicked: page.importToRoom()
            }
        }
    }
    ProblemCard {
        width: parent.width
        text: page.problem
        onDismissed: page.dismissProblem()
    }
    LoadingSpinner {
        anchors.horizontalCenter: parent?.horizontalCenter
        visible: page.isLoading
        label: "正在加载剧集"
    }
    AnimeEpisodeGrid {
        width: parent.width
        visible: page.episodes.length > 0
        page: page
        scroller: view.scroller
    }
    EmptyStateView {
        width: parent.width
        visible: !page.isLoading && page.lines.length === 0
        isCompact: true
        iconName: "video_library"
        title: "没有找到剧集"
        message: "换一条线路，或回到搜索页换一个规则源试试"

        TonalButton {
            iconName: "refresh"
            text: "重试"
            onClicked: page.reload()
        }
    }
}
