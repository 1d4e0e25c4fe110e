import QtQuick
import QtQuick.Layouts
import Kivora.NetdiskPages
import Kivora.Player
import Kivora.Ui
import Kivora.VideoPage

PlayerAbovePage {
    id: view

    required property string drive
    required property var file
    required property var source

    title: page.title
    player: film.item as VanteloVideoPlayer
    watched: page.watched
    spacing: 16
    actions: IconButton {
        id: heart

        text: page.watched.isFavorite ? "取消收藏" : "收藏"
        onClicked: page.watched.favor()

        FavoriteHeartIcon {
            anchors.centerIn: parent
            isOn: page.watched.isFavorite
        }
    }
    stage: Loader {
        id: film

        anchors.fill: parent
        active: page.isReady
        focus: true
        sourceComponent: VanteloVideoPlayer {
            videoUrl: page.url
            title: page.title
            requestHeaders: page.headers
            startPosition: page.film.startPosition
            autoPlay: page.film.isPlayingNext
            showBackButton: false
            onPlayerCreated: handle => page.film.player = handle
            onInitialized: page.film.noteOpened()
            onFailed: page.film.noteFailure()
            onSpeedChanged: speed => page.film.noteSpeed(speed)
        }
    }

    ShareFilePlayerPage {
        id: page

        drive: view.drive
        file: view.file
        source: view.source
    }

    Row {
        spacing: 12

        PillBadge { text: page.driveName }
        AppText {
            anchors.verticalCenter: parent.verticalCenter
            text: page.sizeLabel
            color: Theme.onSurfaceVariant
        }
    }
    AppText {
        width: parent.width
        text: page.title
        font.pixelSize: 20
        font.weight: Font.Bold
        wrapMode: Text.Wrap
        maximumLineCount: 2
        elide: Text.ElideRight
        Accessible.role: Accessible.Heading
    }
    RowLayout {
        width: parent.width
        spacing: 12

        TonalButton {
            Layout.fillWidth: true
            Layout.preferredWidth: 1
            Layout.preferredHeight: 48
            iconName: "group_add"
            text: "导入房间"
            onClicked: page.importRoom()
        }
        FilledButton {
            Layout.fillWidth: true
            Layout.preferredWidth: 1
            Layout.preferredHeight: 48
            iconName: "add"
            text: "创建房间"
            onClicked: page.createRoom()
        }
    }
    Flow {
        width: parent.width
        spacing: 8

        AssistChip {
            iconName: "fullscreen"
            text: "全屏播放"
            onClicked: view.player.toggleFullscreen()
        }
        AssistChip {
            iconName: "link"
            text: "复制链接"
            onClicked: page.copyAddress()
        }
        AssistChip {
            visible: page.canSwitchQuality
            iconName: "hd"
            text: "切换画质"
            onClicked: page.switchQuality()
        }
    }
}
