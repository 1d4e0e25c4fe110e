import QtQuick
import QtQuick.Layouts
import Kivora.Bangumi
import Kivora.Ui

/// One anime title, and the way to its episodes.
CollapsingPage {
    id: view

    required property var subject
    readonly property bool isWide: width >= 600

    title: details.title
    backdrop: details.cover
    // A tall cover over the whole width of a desktop window is all blur; there it also stands beside the title.
    backdropSoftness: isWide ? 24 : 1
    backdropRatio: isWide ? 0 : 5 / 7
    expandedHeight: 330
    maximumWidth: Columns.lists
    barActions: IconButton {
        iconName: "share"
        text: "分享"
        contentColor: Theme.onSurface
        onClicked: details.share()
    }
    headline: RowLayout {
        width: parent.width
        visible: view.isWide
        spacing: 24

        RemoteImage {
            Layout.preferredWidth: 150
            Layout.preferredHeight: 212
            radius: Theme.radiusMedium
            source: details.cover
            Accessible.ignored: true
        }
        BangumiTitleLines {
            Layout.alignment: Qt.AlignBottom
            page: details
        }
    }
    floating: RowLayout {
        width: parent.width
        spacing: 12

        IconButton {
            Layout.preferredWidth: 50
            Layout.preferredHeight: 48
            iconName: details.isWatching ? "bookmark" : "bookmark_border"
            text: details.isWatching ? "取消在看" : "标为在看"
            contentColor: details.isWatching ? Theme.primary : Theme.onSurface
            Accessible.checkable: true
            Accessible.checked: details.isWatching
            onClicked: details.toggleWatching()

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
            onClicked: details.findSources()
        }
    }

    BangumiDetailPage { id: details; subject: view.subject }

    BangumiTitleLines {
        width: parent.width
        visible: !view.isWide
        page: details
    }
    RowLayout {
        width: parent.width
        spacing: 12

        AppText {
            text: details.score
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
                text: details.votes
                font: Theme.bodySmall
                color: Theme.onSurfaceVariant
            }
        }
        OutlinedLabel { text: "Bangumi" }
    }
    Flow {
        width: parent.width
        visible: details.tags.length > 0
        spacing: 8

        Repeater {
            model: details.tags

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
                visible: details.summary !== "" && (summary.truncated || story.isExpanded)
                text: story.isExpanded ? "收起" : "展开"
                onClicked: story.isExpanded = !story.isExpanded
            }
        }
        AppText {
            id: summary

            width: parent.width
            text: story.isExpanded ? details.summary : details.summary.replace(/\s*\n\s*/g, "\n") || details.summaryState
            wrapMode: Text.Wrap
            maximumLineCount: story.isExpanded ? 1000 : 3
            elide: Text.ElideRight
            color: Theme.onSurfaceVariant
        }
        RowLayout {
            width: parent.width
            visible: details.loading.errorText !== ""
            spacing: 12

            AppText {
                Layout.fillWidth: true
                text: details.loading.errorText
                wrapMode: Text.Wrap
                font: Theme.bodySmall
                color: Theme.error
            }
            TonalButton {
                iconName: "refresh"
                text: "重试"
                onClicked: details.loadDetail()
            }
        }
    }
    Column {
        width: parent.width
        visible: details.episodes.length > 0
        spacing: 12

        AccentLabel {
            width: parent.width
            label: "剧集"

            AppText {
                text: `共 ${details.episodes.length} 话`
                color: Theme.onSurfaceVariant
            }
        }
        SideRow {
            width: parent.width
            height: 62
            spacing: 8
            clip: true
            model: details.episodes
            delegate: BangumiEpisodeRow {}
            Accessible.name: "剧集"
        }
    }
}
