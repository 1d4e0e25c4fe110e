import QtQuick
import Kivora.Ui

/// Loads a list anew, by hand or by mouse. It lies over the list:
///
///     RefreshArea { anchors.fill: list; flickable: list; isRefreshing: page.isLoading; onRefreshed: page.reload() }
///
/// What the gestures of a touch screen are with a mouse, in the whole client:
/// - Pull to refresh: on a touch screen the list is pulled down. For a mouse the bar of the AppPage around it
///   has a button, unless the page has its own and sets `hasButton: false`; F5 and Ctrl+R refresh all that is
///   in view.
/// - Long press: a right click, or the menu key. LongPress gives all of them to a screen as one signal.
/// - Swipe between views: a click on the tab, or the arrow keys on the tab bar. Swipe to delete: an entry in
///   the menu of the row.
Item {
    id: root

    required property Flickable flickable
    property bool isRefreshing: false
    property bool hasButton: true

    signal refreshed

    readonly property real pulled: Math.max(0, -flickable.verticalOvershoot)
    readonly property bool isPulledFar: pulled > 72

    function refresh(): void {
        if (!isRefreshing && enabled && visible)
            refreshed();
    }
    function refreshAllIn(item: Item): void {
        if (item instanceof RefreshArea)
            item.refresh();
        for (let i = 0; i < item.children.length; ++i)
            if (item.children[i].visible)
                refreshAllIn(item.children[i]);
    }

    Component.onCompleted: {
        let around = parent;
        while (around && !(around instanceof AppPage))
            around = around.parent;
        page = around;
        if (page)
            page.refreshAreas = [...page.refreshAreas, root];
    }
    Component.onDestruction: {
        if (page)
            page.refreshAreas = page.refreshAreas.filter(area => area !== root);
    }

    onIsRefreshingChanged: if (!isRefreshing) wasPulled = false

    property AppPage page: null
    property bool wasPulled: false

    Connections {
        target: root.flickable
        function onDraggingChanged() {
            if (root.flickable.dragging || !root.isPulledFar)
                return;
            root.wasPulled = true;
            root.refresh();
        }
    }
    // What is there at once needs no sign: it would only flicker.
    Timer {
        id: pause
        interval: 300
        running: root.isRefreshing
    }
    Shortcut {
        sequences: ["F5", "Ctrl+R"]
        enabled: root.visible && root.enabled
        onActivated: root.refresh()
        // Several lists hear the keys.
        onActivatedAmbiguously: root.refreshAllIn(root.Window.contentItem)
    }

    Loader {
        anchors.horizontalCenter: parent.horizontalCenter
        y: root.isRefreshing ? 16 : Math.min(root.pulled, 88) - 48
        active: root.isRefreshing && (root.wasPulled || !pause.running) || root.pulled > 8
        Behavior on y {
            enabled: root.isRefreshing
            NumberAnimation { duration: Theme.durationMedium; easing: Theme.curveOut }
        }
        sourceComponent: Rectangle {
            width: 40
            height: 40
            radius: 20
            color: Theme.surfaceContainerHigh

            SoftShadow { radius: 20 }
            ProgressRing {
                anchors.centerIn: parent
                size: 24
                trackColor: "transparent"
                value: root.isRefreshing ? -1 : Math.min(1, root.pulled / 72)
            }
        }
    }
}
