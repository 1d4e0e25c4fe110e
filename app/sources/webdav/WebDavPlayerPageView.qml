import QtQuick
import Kivora.Player
import Kivora.Ui
import Kivora.VideoPage
import Kivora.Webdav

/// One video of a WebDAV server.
PlayerAbovePage {
    id: view

    required property string url
    property var info: ({})

    isTitleShown: scroller.contentY > 60
    player: film.item as VanteloVideoPlayer
    watched: page.watched

    WebDavPlayerPage {
        id: page
        url: view.url
        title: view.title
        info: view.info
    }
    stage: Loader {
        id: film

        anchors.fill: parent
        active: page.watched.isOpen
        focus: true
        sourceComponent: VanteloVideoPlayer {
            videoUrl: page.url
            title: page.title
            startPosition: page.watched.startPosition
            showBackButton: false
        }
    }

    AppText {
        width: parent.width
        text: page.title
        font: Theme.headlineSmall
        wrapMode: Text.Wrap
    }
    Row {
        spacing: 12

        FilledButton {
            iconName: "add"
            text: "创建房间"
            onClicked: page.openCreateRoom()
        }
        TonalButton {
            iconName: "input"
            text: "导入房间"
            onClicked: page.importToRoom()
        }
    }
    CardSection {
        width: parent.width
        visible: page.facts.length > 0
        title: "视频信息"

        FactRows { facts: page.facts }
    }
    CardSection {
        width: parent.width
        visible: page.audioFacts.length > 0
        title: "音频信息"

        FactRows { facts: page.audioFacts }
    }
    CardSection {
        width: parent.width
        title: "视频链接"

        SelectableText {
            text: page.shownUrl
            font.family: "monospace"
            font.pixelSize: 12
            wrapMode: TextEdit.WrapAnywhere
        }
    }
}
