import QtQuick
import Kivora.Core
import Kivora.Ui

/// The program's window: its root page with everything that opens over it, the notices and the title bar.
Window {
    id: window

    /// What is there when nothing is open.
    property alias root: navigation.root
    readonly property alias rootItem: navigation.rootItem
    property alias isRootAlwaysDark: navigation.isRootAlwaysDark
    /// The window opens once this holds, so that nobody sees it empty.
    property bool hasContent: true

    title: "Kivora"
    flags: Qt.Window | Qt.FramelessWindowHint
    color: Theme.surface
    Component.onCompleted: {
        DesktopWindow.manage(window)
        if (hasContent)
            show()
    }
    onHasContentChanged: if (hasContent && !visible) show()

    NavigationHost {
        id: navigation
        anchors.fill: parent
    }
    Loader {
        id: notices

        anchors.fill: parent
        active: Notices.isShown
        sourceComponent: NoticeHost {}

        // Most starts have nothing to say.
        Connections {
            target: Notices
            function onChanged() { if (Notices.isShown) notices.active = true }
        }
    }
    TitleBar {
        width: parent.width
        isOnDark: Theme.isDark || navigation.isTopAlwaysDark
        ground: navigation.captionGround
    }
    WindowEdges { anchors.fill: parent }
}
