import QtQuick
import QtQuick.Layouts
import Kivora.Bangumi
import Kivora.Ui

/// One anime title, and the way to its episodes.
CollapsingPage {
    id: view

    required property var subject
    readonly property bool isWide: width >= 600

    title: page.title
    backdrop: page.cover
    // A tall cover over the whole width of a desktop window is all blur; there it also stands beside the title.
    backdropSoftness: isWide ? 24 : 1
    expandedHeight: 330
    maximumWidth: 920
    barActions: IconButton {
        iconName: "share"
        text: "分享"
        contentColor: Theme.onSurface
        onClicked: page.share()
    }
    headline: RowLayout {
        width: parent.width
        spacing: 24

        RemoteImage {
            Layout.preferredWidth: 150
            Layout.preferredHeight: 212
            visible: view.isWide
            radius: Theme.radiusMedium
            source: page.cover
            Accessible.ignored: true
        }
        ColumnLayout {
            Layout.alignment: Qt.AlignBottom
            spacing: 8

            AppText {
                Layout.fillWidth: true
                text: page.title
                font.pixelSize: Theme.headlineMedium.pixelSize
                font.weight: Font.ExtraBold
                wrapMode: Text.Wrap
                maximumLineCount: 3
                elide: Text.ElideRight
                Accessible.role: Accessible.Heading
            }
            AppText {
                Layout.fillWidth: true
                visible: text !== ""
                text: page.originalName
                elide: Text.ElideRight
                color: Theme.onSurfaceVariant
            }
            AppText {
                Layout.fillWidth: true
                text: page.metaLine
                wrapMode: Text.Wrap
                color: Theme.onSurfaceVariant
            }
        }
    }
    floating: RowLayout {
        width: parent.width
        spacing: 12

        IconButton {
            Layout.preferredWidth: 50
            Layout.preferredHeight: 48
            iconName: page.isWatching ? "bookmark" : "bookmark_border"
            text: page.isWatching ? "取消在看" : "标为在看"
            contentColor: page.isWatching ? Theme.primary : Theme.onSurface
            Accessible.checkable: true
            Accessible.checked: page.isWatching
            onClicked: page.toggleWatching()

            Rectangle {
                anchors.fill: parent
                z: -1
                radius: height / 2
                color: Theme.surface
                border.color: Theme.outline
            }
        }
        FilledButton {
            Layout.fillWidth: true
            Layout.preferredHeight: 48
            focus: true
            iconName: "play_arrow"
            text: "找片源 · 开房看这部"
            onClicked: page.findSources()
        }
    }

    BangumiDetailPage { id: page; subject: view.subject }

    RowLayout {
        width: parent.width
        spacing: 12

        AppText {
            text: page.score
            font.pixelSize: Theme.headlineLarge.pixelSize
            font.weight: Font.ExtraBold
        }
        Column {
            Layout.fillWidth: true
            spacing: 2

            Row {
                Repeater {
                    model: 5
                    Icon { name: "star"; size: 14; color: Theme.primary }
                }
            }
            AppText {
                text: page.votes
                font: Theme.bodySmall
                color: Theme.onSurfaceVariant
            }
        }
        OutlinedLabel { text: "Bangumi" }
    }
    Flow {
        width: parent.width
        visible: page.tags.length > 0
        spacing: 8

        Repeater {
            model: page.tags

            OutlinedLabel {
                required property string modelData

                text: modelData
            }
        }
    }
    Column {
        id: story

        property bool isExpanded: false

        width: parent.width
        spacing: 8

        AccentLabel {
            width: parent.width
            label: "简介"

            TextButton {
                visible: page.summary !== "" && (summary.truncated || story.isExpanded)
                text: story.isExpanded ? "收起" : "展开"
                onClicked: story.isExpanded = !story.isExpanded
            }
        }
        AppText {
            id: summary

            width: parent.width
            text: page.summary || page.summaryState
            wrapMode: Text.Wrap
            maximumLineCount: story.isExpanded ? 1000 : 3
            elide: Text.ElideRight
            color: Theme.onSurfaceVariant
        }
        RowLayout {
            width: parent.width
            visible: page.problem !== ""
            spacing: 12

            AppText {
                Layout.fillWidth: true
                text: page.problem
                wrapMode: Text.Wrap
                font: Theme.bodySmall
                color: Theme.error
            }
            TonalButton {
                iconName: "refresh"
                text: "重试"
                onClicked: page.reload()
            }
        }
    }
    Column {
        width: parent.width
        visible: page.episodes.length > 0
        spacing: 12

        AccentLabel {
            width: parent.width
            label: "剧集"

            AppText {
                text: `共 ${page.episodes.length} 话`
                color: Theme.onSurfaceVariant
            }
        }
        SideRow {
            width: parent.width
            height: 62
            spacing: 8
            clip: true
            model: page.episodes
            delegate: BangumiEpisodeRow {}
            Accessible.name: "剧集"
        }
    }
}
