import QtQuick
import QtQuick.Templates as T
import Kivora.Core
import Kivora.Ui

/// A list of actions that opens over the page. Arrows choose, Enter takes, Esc closes; the focus then goes
/// back to where it was:
///
///     AppMenu { id: menu; MenuOptionItem { text: "导出日志"; onTriggered: page.exportLog() } }
///     …onClicked: menu.popup(button, 0, button.height)
T.Menu {
    id: root

    property Item lastFocus: null

    function giveFocusBack(): void {
        // An entry may have opened something that has the focus by now.
        const window = parent?.Window.window
        const now = window?.activeFocusItem ?? null
        if (window && lastFocus && (!now || now === window.contentItem))
            lastFocus.forceActiveFocus(Qt.PopupFocusReason)
    }

    function letClicksThrough(): void { modal = false }

    dim: false
    onAboutToShow: {
        lastFocus = parent?.Window.window?.activeFocusItem ?? null
        // A click beside it closes it and does nothing else: below may lie what joins a room.
        modal = true
        QuietMoments.menuOpened(root)
    }
    onAboutToHide: {
        DoubleClickGuard.swallowSecondPress()
        // After that click: while it fades it is in nobody's way.
        Qt.callLater(letClicksThrough)
        giveFocusBack()
    }
    onClosed: {
        giveFocusBack()
        QuietMoments.menuClosed(root)
    }
    implicitWidth: Math.max(160, Math.min(320, implicitContentWidth + leftPadding + rightPadding))
    implicitHeight: implicitContentHeight + topPadding + bottomPadding
    verticalPadding: 8
    margins: 8
    overlap: 4
    delegate: MenuOptionItem {}

    enter: Transition {
        NumberAnimation { property: "opacity"; from: 0; to: 1; duration: Theme.durationShort }
        NumberAnimation { property: "scale"; from: 0.92; to: 1; duration: Theme.durationShort; easing: Theme.curveOut }
    }
    exit: Transition { NumberAnimation { property: "opacity"; to: 0; duration: Theme.durationShort } }

    background: Rectangle {
        radius: Theme.radiusMedium
        color: Theme.surfaceContainer

        SoftShadow { radius: parent.radius }
    }
    contentItem: ListView {
        implicitHeight: contentHeight
        // The widest entry decides, as far as the menu allows.
        implicitWidth: {
            let widest = 0;
            for (let i = 0; i < root.count; ++i)
                widest = Math.max(widest, root.itemAt(i)?.implicitWidth ?? 0);
            return widest;
        }
        model: root.contentModel
        interactive: contentHeight > height
        clip: interactive
        currentIndex: root.currentIndex
        boundsBehavior: Flickable.StopAtBounds
        T.ScrollBar.vertical: AppScrollBar {}
    }
}
