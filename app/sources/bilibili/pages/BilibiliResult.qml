import QtQuick
import QtQuick.Layouts
import Kivora.BilibiliPages
import Kivora.Ui

/// What a link holds: the film, its qualities, seasons and parts.
ScrollingBody {
    id: result

    required property BilibiliParsePage page

    function takeFocus(): void { playButton.forceActiveFocus() }

    sideMargin: 16
    spacing: 16

    BilibiliCover {
        width: parent.width
        source: result.page.coverUrl
        isWhole: result.page.isBangumi
        badges: [result.page.isBangumi ? "番剧" : "视频", result.page.qualityName].filter(text => text !== "")
    }
    Column {
        width: parent.width
        spacing: 4

        AppText {
            width: parent.width
            text: result.page.title
            font: Theme.titleLarge
            wrapMode: Text.Wrap
            maximumLineCount: 3
            elide: Text.ElideRight
            Accessible.role: Accessible.Heading
        }
        AppText {
            width: parent.width
            visible: text !== ""
            text: result.page.summary
            color: Theme.onSurfaceVariant
            wrapMode: Text.Wrap
        }
    }
    RowLayout {
        width: parent.width
        spacing: 12

        FilledButton {
            id: playButton

            Layout.fillWidth: true
            Layout.preferredWidth: 1
            enabled: result.page.parts.length > 0
            iconName: "play_arrow"
            text: result.page.playLabel
            onClicked: result.page.playPart(result.page.selectedPart)
        }
        TonalButton {
            Layout.fillWidth: true
            Layout.preferredWidth: 1
            iconName: "group_add"
            text: "创建房间"
            onClicked: result.page.createRoom()
        }
    }
    SectionTitle {
        width: parent.width
        visible: result.page.qualities.length > 0
        title: "画质"
    }
    Flow {
        width: parent.width
        visible: result.page.qualities.length > 0
        spacing: 8

        Repeater {
            model: result.page.qualities

            FilterChip {
                required property var modelData

                text: modelData.name
                checked: modelData.id === result.page.quality
                onClicked: if (modelData.id !== result.page.quality) result.page.switchQuality(modelData.id)
            }
        }
    }
    SectionTitle {
        width: parent.width
        visible: result.page.seasons.length > 0
        title: "季度"
    }
    Flow {
        width: parent.width
        visible: result.page.seasons.length > 0
        spacing: 8

        Repeater {
            model: result.page.seasons

            FilterChip {
                required property var modelData

                text: modelData.title
                checked: modelData.id === result.page.currentSeason
                onClicked: if (modelData.id !== result.page.currentSeason)
                               result.page.switchSeason(modelData.id, modelData.title)
            }
        }
    }
    RowLayout {
        width: parent.width
        visible: result.page.parts.length > 1

        SectionTitle {
            Layout.fillWidth: true
            title: result.page.isBangumi ? "选集" : "分P"
            subtitle: "正在播放：" + (result.page.parts[result.page.selectedPart]?.name
                                 || (result.page.isBangumi ? "第" : "P") + (result.page.selectedPart + 1))
        }
        AppText {
            text: `共 ${result.page.parts.length} ${result.page.isBangumi ? "集" : "P"}`
            color: Theme.onSurfaceVariant
        }
    }
    AdaptiveGrid {
        width: parent.width
        height: implicitHeight
        visible: result.page.parts.length > 1
        scroller: result
        minimumTileWidth: 1
        maximumColumns: 3
        tileAspectRatio: 1000
        tileExtraHeight: 72
        spacing: 8
        model: result.page.parts.length > 1 ? result.page.parts : []
        delegate: BilibiliPartTile {
            isSelected: index === result.page.selectedPart
            width: GridView.view?.tileWidth ?? 0
            height: GridView.view?.tileHeight ?? 0
            onClicked: result.page.playPart(index)
        }
    }
}
