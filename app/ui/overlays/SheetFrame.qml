import QtQuick
import QtQuick.Templates as T
import Kivora.Core
import Kivora.Ui

/// The root of every sheet: rounded top, a handle that closes it, and the content in a column that
/// scrolls when it is higher than the sheet may be. A list in it takes its height from availableHeight:
///
///     ListView { width: parent.width; height: Math.min(contentHeight, sheet.availableHeight) }
///
/// `head` (a SheetHead) and `foot` stay in view above and below it. EditorSheet fills them in.
FocusScope {
    id: sheet

    /// Set by the NavigationHost.
    property Route route: null
    /// The part of the window's height that the sheet may take.
    property real heightFactor: 0.75
    /// The room for content when the sheet has its full height; set by the NavigationHost.
    property real availableHeight: 0
    /// A sheet that only its own buttons close does without.
    property bool hasHandle: true
    readonly property bool endsWithButtons: footSlot.children.length > 0
    readonly property real handleHeight: hasHandle ? 36 : 20
    /// What stays in view around the content.
    readonly property real frameHeight: handleHeight + headSlot.height + footSlot.height
    default property alias content: body.data
    property alias head: headSlot.data
    property alias foot: footSlot.data

    /// Scrolls until that part of the content can be seen.
    function reveal(part: Item): void {
        const top = part.mapToItem(body, 0, 0).y
        const wanted = Math.min(top - 16, Math.max(scroller.contentY, top + part.height + 16 - scroller.height))
        scroller.contentY = Math.max(0, Math.min(wanted, scroller.contentHeight - scroller.height))
    }

    /// Up and down go from choice to choice, where the focus is on one; elsewhere they scroll.
    function stepTo(isDown: bool): bool {
        const from = Window.activeFocusItem
        const next = from instanceof T.AbstractButton ? from.nextItemInFocusChain(isDown) : null
        if (!(next instanceof T.AbstractButton) || !isInBody(from) || !isInBody(next))
            return false
        next.forceActiveFocus(Qt.TabFocusReason)
        return true
    }
    function isInBody(item: Item): bool {
        while (item && item !== body)
            item = item.parent
        return item === body
    }

    implicitHeight: frameHeight + body.implicitHeight + keyboardInset
    Accessible.role: Accessible.Dialog
    Keys.onPressed: event => {
        const isArrow = event.key === Qt.Key_Up || event.key === Qt.Key_Down
        event.accepted = isArrow && stepTo(event.key === Qt.Key_Down)
        if (!event.accepted)
            scrollKeys.press(event)
    }

    ScrollKeys { id: scrollKeys; target: scroller }

    /// Lifts the content above an on-screen keyboard.
    property real keyboardInset: keyboard.visible ? keyboard.keyboardRectangle.height : 0
    readonly property var keyboard: Qt.inputMethod
    Behavior on keyboardInset {
        NumberAnimation {
            duration: Motion.duration(250)
            easing: Theme.curveInOut
        }
    }

    Rectangle {
        width: parent.width
        // The lower corners lie outside the window.
        height: parent.height + radius
        radius: 28
        color: Theme.surface
        // A shadow does not set it off from a dark page.
        border.width: Theme.isDark ? 1 : 0
        border.color: Theme.outlineVariant
    }

    // A click on the sheet is none beside it.
    MouseArea {
        anchors.fill: parent
        onClicked: sheet.forceActiveFocus()
    }

    Item {
        id: handle

        width: parent.width
        height: sheet.handleHeight
        visible: sheet.hasHandle
        Accessible.role: Accessible.Button
        Accessible.name: AppStrings.text("关闭", "Close")
        Accessible.onPressAction: sheet.route.back()

        Rectangle {
            anchors.centerIn: parent
            width: 32
            height: 4
            radius: 2
            color: Theme.onSurfaceVariant
            opacity: handleArea.containsMouse ? 0.8 : 0.4
        }
        MouseArea {
            id: handleArea
            anchors.fill: parent
            hoverEnabled: true
            cursorShape: Qt.PointingHandCursor
            onClicked: sheet.route.back()
            // It can be pulled down, too.
            onReleased: mouse => {
                if (mouse.y > height)
                    sheet.route.back()
            }
        }
    }

    Column {
        id: headSlot
        anchors.top: handle.bottom
        width: parent.width
    }
    Flickable {
        id: scroller

        anchors { top: headSlot.bottom; bottom: footSlot.top }
        width: parent.width
        contentWidth: width
        contentHeight: body.implicitHeight
        boundsBehavior: Flickable.StopAtBounds
        interactive: contentHeight > height
        clip: true
        T.ScrollBar.vertical: AppScrollBar {}

        Column {
            id: body
            width: parent.width
        }
    }
    ScrollEdge {
        anchors.top: scroller.top
        visible: headSlot.height > 0 && scroller.contentY >= 1
    }
    ScrollEdge {
        anchors.bottom: scroller.bottom
        visible: footSlot.height > 0 && scroller.contentHeight - scroller.height - scroller.contentY >= 1
    }
    Column {
        id: footSlot
        anchors { bottom: parent.bottom; bottomMargin: sheet.keyboardInset }
        width: parent.width
    }
    Item {
        anchors.fill: footSlot
        visible: height > 0
        ToastFloor {}
    }
}
