import QtQuick
import Kivora.Core
import Kivora.Ui

/// The favourites of one kind, as far as they are loaded.
Column {
    id: section

    required property string title
    required property int total
    required property PagedListModel pages
    required property Flickable scroller

    signal chosen(var card)

    visible: pages.count > 0 || pages.isLoading || pages.errorText !== ""
    spacing: 12

    Connections {
        target: section.pages
        function onRefreshFailed(errorText: string): void { Notices.showErrorToast(errorText) }
    }
    AccentLabel {
        width: parent.width
        label: section.total > 0 ? `${section.title} ${section.total}` : section.title
    }
    AdaptiveGrid {
        width: parent.width
        height: implicitHeight
        scroller: section.scroller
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
        // Above its films the page says itself that it loads them anew.
        visible: section.pages.isLoading && (section.pages.count === 0 || !section.scroller.atYBeginning)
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
