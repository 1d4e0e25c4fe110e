import QtQuick
import Kivora.Core
import Kivora.Settings
import Kivora.Shell
import Kivora.Ui

/// What both homes have around their pages: a panel at the side of a wide window, a bar below in any other.
/// The pages stay as they are when one takes the place of the other.
FocusScope {
    id: frame

    /// For the panel: [{title, entries: [{index, destination}]}].
    required property var groups
    required property int selectedIndex
    required property Component bottomBar
    property color panelColor: Theme.surface
    /// For pages that leave the window's upper edge free.
    property bool hasTopShade: true
    readonly property bool hasSidePanel: AdaptiveLayoutScope.isWideLayout && width > height
    default property alias pages: place.data

    signal selected(int index)

    /// Who goes by keys may want the next one: the focus stays on the entry that was pressed.
    function choose(index: int): void {
        const isByKey = Window.activeFocusItem?.visualFocus ?? false
        selected(index)
        if (!isByKey)
            place.forceActiveFocus()
    }

    Loader {
        id: panel

        active: frame.hasSidePanel
        height: parent.height
        width: active ? implicitWidth : 0
        sourceComponent: SideNavigationPanel {
            background: frame.panelColor
            groups: frame.groups
            selectedIndex: frame.selectedIndex
            settingsLabel: AppStrings.text("设置", "Settings")
            onSelected: index => frame.choose(index)
            onSettingsRequested: Navigator.show("SettingsPage")
            onThemeColorRequested: Navigator.show("ThemeSettingsPage")
            onThemeToggled: ThemeProvider.toggleDarkLight()
        }
    }
    FocusScope {
        id: place

        focus: true
        x: panel.width
        width: frame.width - panel.width
        height: frame.height - bar.height
    }
    // What scrolls goes softly under the bar, and under the window's buttons, which lie on the panel otherwise.
    Rectangle {
        anchors { left: place.left; right: place.right; bottom: place.bottom }
        height: 16
        visible: bar.active
        gradient: Gradient {
            GradientStop { position: 0; color: Qt.alpha(Theme.surface, 0) }
            GradientStop { position: 1; color: Theme.surface }
        }
    }
    Rectangle {
        anchors { left: place.left; right: place.right; top: place.top }
        height: DesktopWindow.topInset + 8
        visible: frame.hasTopShade && bar.active && DesktopWindow.topInset > 0
        gradient: Gradient {
            GradientStop { position: 0; color: Theme.surface }
            GradientStop { position: 0.8; color: Theme.surface }
            GradientStop { position: 1; color: Qt.alpha(Theme.surface, 0) }
        }
    }
    Loader {
        id: bar

        active: !frame.hasSidePanel
        anchors.bottom: parent.bottom
        width: parent.width
        height: active ? implicitHeight : 0
        sourceComponent: frame.bottomBar

        ToastFloor {}
    }
}
