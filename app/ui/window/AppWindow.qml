import QtQuick
import Kivora.Ui

/// The program's window: its root page with everything that opens over it, the notices and the title bar.
Window {
    id: window

    /// What is there when nothing is open.
    property alias root: navigation.root

    title: "Kivora"
    flags: Qt.Window | Qt.FramelessWindowHint
    color: Theme.surface
    Component.onCompleted: {
        DesktopWindow.manage(window)
        show()
    }

    NavigationHost {
        id: navigation
        anchors.fill: parent
    }
    NoticeHost { anchors.fill: parent }
    TitleBar {
        width: parent.width
        isOnDark: Theme.isDark || navigation.isTopAlwaysDark
    }
    WindowEdges { anchors.fill: parent }
}
