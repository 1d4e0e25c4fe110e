import QtQuick
import QtQuick.Layouts
import Kivora.QuarkPages
import Kivora.Ui

/// All that stands beside or below the film of the drive's video page.
Column {
    id: content

    required property QuarkVideoPage page
    readonly property var panels: ({ quality: qualityPanel, subtitle: subtitlePanel, info: infoPanel })
    /// The name of the open one; empty when none is.
    property string openPanel

    function toggle(name: string): void {
        openPanel = openPanel === name ? "" : name
        if (openPanel === "quality")
            page.film.refreshQualities()
    }

    spacing: 16

    Column {
        width: parent.width
        spacing: 6

        AppText {
            width: parent.width
            text: content.page.title || "未知标题"
            font: Theme.titleLarge
            wrapMode: Text.Wrap
            maximumLineCount: 2
            Accessible.role: Accessible.Heading
        }
        AppText {
            width: parent.width
            text: content.page.factLine
            color: Theme.onSurfaceVariant
        }
        AppProgressBar {
            width: parent.width
            visible: content.page.lastProgress > 0
            value: content.page.lastProgress
        }
        AppText {
            visible: content.page.lastProgress > 0
            text: content.page.lastPlace
            color: Theme.onSurfaceVariant
            font.pixelSize: 12
        }
    }
    RowLayout {
        width: parent.width
        spacing: 8

        FilledButton {
            Layout.fillWidth: true
            Layout.preferredWidth: 1
            iconName: "add"
            text: "创建房间"
            onClicked: content.page.createRoom()
        }
        TonalButton {
            Layout.fillWidth: true
            Layout.preferredWidth: 1
            iconName: "input"
            text: "导入房间"
            onClicked: content.page.importRoom()
        }
        IconButton {
            id: heart

            text: content.page.watched.isFavorite ? "取消收藏" : "收藏"
            onClicked: content.page.watched.favor()

            FavoriteHeartIcon {
                anchors.centerIn: parent
                isOn: content.page.watched.isFavorite
            }
        }
    }
    RowLayout {
        width: parent.width
        spacing: 8

        FactCard {
            iconName: "high_quality"
            title: "画质"
            value: content.page.film?.qualityLabel ?? ""
            isOpen: content.openPanel === "quality"
            onClicked: content.toggle("quality")
        }
        FactCard {
            iconName: "subtitles"
            title: "字幕"
            value: content.subtitleCount > 0 ? content.subtitleCount + " 个" : "无"
            isOpen: content.openPanel === "subtitle"
            onClicked: content.toggle("subtitle")
        }
        FactCard {
            iconName: "info"
            title: "文件信息"
            value: content.page.sizeLabel
            isOpen: content.openPanel === "info"
            onClicked: content.toggle("info")
        }
    }
    Item {
        // What has the keys wears a ring around it.
        readonly property int edge: 4

        x: -edge
        width: parent.width + 2 * edge
        height: panel.item ? panel.implicitHeight + 2 * edge : 0
        clip: true

        Behavior on height { NumberAnimation { duration: Motion.duration(250); easing: Theme.curveInOut } }

        Loader {
            id: panel

            x: parent.edge
            y: parent.edge
            width: parent.width - 2 * parent.edge
            sourceComponent: content.panels[content.openPanel] ?? null
        }
    }

    readonly property int subtitleCount: page.subtitles?.entries.length ?? 0

    Component {
        id: qualityPanel

        QualityPanel { film: content.page.film }
    }
    Component {
        id: subtitlePanel

        SubtitlePanel { page: content.page }
    }
    Component {
        id: infoPanel

        FileFactsPanel { page: content.page }
    }
}
