import QtQuick
import Kivora.Ui

/// The favourites of one kind, as far as they are loaded.
Column {
    id: section

    required property string title
    required property int total
    required property PagedListModel pages

    signal chosen(var card)

    visible: pages.count > 0 || pages.isLoading || pages.errorText !== ""
    spacing: 12

    AccentLabel {
        width: parent.width
        label: section.total > 0 ? `${section.title} ${section.total}` : section.title
    }
    AdaptiveGrid {
        width: parent.width
        height: implicitHeight
        isShrinkWrapped: true
        minimumTileWidth: 132
        tileAspectRatio: 2 / 3
        tileExtraHeight: 48
        spacing: 16
        model: section.pages
        delegate: PosterCard {
            required property var item

            width: GridView.view.tileWidth
            title: item.title
            subtitle: item.subtitle
            cover: item.cover
            badge: item.badge
            iconName: item.iconName
            onClicked: section.chosen(item)
        }
    }
    LoadingSpinner {
        anchors.horizontalCenter: parent.horizontalCenter
        visible: section.pages.isLoading
        size: 32
    }
    TextButton {
        anchors.horizontalCenter: parent.horizontalCenter
        visible: section.pages.errorText !== "" && !section.pages.isLoading
        iconName: "refresh"
        text: section.pages.errorText + " · 重试"
        onClicked: section.pages.retry()
    }
}
