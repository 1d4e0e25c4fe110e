import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// Switches between views that lie beside each other. Left and right arrows move on:
///
///     AppTabBar { AppTabButton { text: "聊天" } AppTabButton { text: "成员"; badge: 3 } }
///
/// Tabs share the width; more than fit scroll.
T.TabBar {
    id: root

    property int minimumTabWidth: 72

    implicitWidth: Math.max(count * minimumTabWidth, 200)
    implicitHeight: 48
    // A lower bar would cut off the line below the current tab.
    contentHeight: height > 0 ? height : implicitHeight
    Accessible.role: Accessible.PageTabList

    contentItem: ListView {
        model: root.contentModel
        currentIndex: root.currentIndex
        orientation: ListView.Horizontal
        boundsBehavior: Flickable.StopAtBounds
        flickableDirection: Flickable.AutoFlickIfNeeded
        snapMode: ListView.SnapToItem
        highlightMoveDuration: Theme.durationMedium
        highlightResizeDuration: 0
        highlightFollowsCurrentItem: true
        highlightRangeMode: ListView.ApplyRange
        preferredHighlightBegin: 48
        preferredHighlightEnd: width - 48
        clip: contentWidth > width
        highlight: Item {
            z: 2
            Rectangle {
                anchors { bottom: parent.bottom; horizontalCenter: parent.horizontalCenter }
                width: Math.max(24, Math.min(parent.width - 16, root.currentItem?.indicatorWidth ?? 24))
                height: 3
                radius: 1.5
                color: Theme.primary
            }
        }
    }
    background: Item {
        Divider { anchors.bottom: parent.bottom; width: parent.width }
    }
}
