import QtQuick
import Kivora.Core
import Kivora.Ui

/// The root of every sheet: rounded top, a handle that closes it, and the content in a column that
/// scrolls when it is higher than the sheet may be. A list in it takes its height from availableHeight:
///
///     ListView { width: parent.width; height: Math.min(contentHeight, sheet.availableHeight) }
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
    readonly property real handleHeight: hasHandle ? 36 : 20
    default property alias content: body.data

    implicitHeight: handleHeight + body.implicitHeight + keyboardInset
    Accessible.role: Accessible.Dialog

    /// Lifts the content above an on-screen keyboard.
    property real keyboardInset: keyboard.visible ? keyboard.keyboardRectangle.height : 0
    readonly property var keyboard: Qt.inputMethod
    Behavior on keyboardInset {
        NumberAnimation {
            duration: 250
            easing.type: Easing.BezierSpline
            easing.bezierCurve: [0.645, 0.045, 0.355, 1, 1, 1]
        }
    }

    Rectangle {
        width: parent.width
        // The lower corners lie outside the window.
        height: parent.height + radius
        radius: 28
        color: Theme.surface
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
        }
    }

    Flickable {
        anchors { top: handle.bottom; bottom: parent.bottom; bottomMargin: sheet.keyboardInset }
        width: parent.width
        contentWidth: width
        contentHeight: body.implicitHeight
        boundsBehavior: Flickable.StopAtBounds
        interactive: contentHeight > height
        clip: true

        Column {
            id: body
            width: parent.width
        }
    }
}
