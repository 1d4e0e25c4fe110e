import QtQuick
import QtQuick.Templates as T
import Kivora.Core
import Kivora.Ui

/// The root of every dialog. Its content stands in a column that scrolls when the window is small:
///
///     AppDialog {
///         title: AppStrings.text("重命名", "Rename")
///         onAccepted: route.close(field.text)
///         actions: [ TextButton { … }, FilledButton { … } ]
///         AppTextField { id: field; width: parent.width; focus: true }
///     }
///
/// Enter emits accepted; Esc and a click beside the dialog dismiss it.
FocusScope {
    id: dialog

    /// Set by the NavigationHost.
    property Route route: null
    /// Name of an icon over the title; none when empty.
    property string icon
    property color iconColor: Theme.secondary
    property string title
    /// Wider contents than the usual text and fields ask for more.
    property real preferredWidth: 400
    property real radius: 28
    /// False while there is nothing that Enter could confirm.
    property bool canAccept: true
    default property alias content: body.data
    /// Buttons from left to right, the confirming one last.
    property alias actions: buttons.data
    /// What stands at the other end of their row.
    property alias leading: leadingSlot.data

    signal accepted

    readonly property real padding: 24

    implicitWidth: preferredWidth
    implicitHeight: header.height + body.implicitHeight + footer.height
    Accessible.role: Accessible.Dialog
    Accessible.name: title
    Keys.onReturnPressed: event => confirm(event)
    Keys.onEnterPressed: event => confirm(event)
    Keys.onPressed: event => scrollKeys.press(event)

    ScrollKeys { id: scrollKeys; target: scroller }

    function confirm(event: KeyEvent) {
        event.accepted = !event.isAutoRepeat
        if (canAccept && !event.isAutoRepeat)
            accepted()
    }

    Rectangle {
        anchors.fill: parent
        radius: dialog.radius
        color: Theme.surfaceContainerHigh
    }

    // A click on the dialog is none beside it.
    MouseArea {
        anchors.fill: parent
        onClicked: dialog.forceActiveFocus()
    }

    Column {
        id: header

        width: parent.width
        topPadding: dialog.padding
        bottomPadding: dialog.title ? 16 : 0
        leftPadding: dialog.padding
        rightPadding: dialog.padding
        spacing: 16

        Icon {
            anchors.horizontalCenter: parent.horizontalCenter
            visible: dialog.icon
            name: dialog.icon
            color: dialog.iconColor
        }
        AppText {
            width: parent.width - 2 * dialog.padding
            visible: text
            text: dialog.title
            font: Theme.headlineSmall
            wrapMode: Text.Wrap
            horizontalAlignment: dialog.icon ? Text.AlignHCenter : Text.AlignLeft
        }
    }

    Flickable {
        id: scroller

        anchors { top: header.bottom; bottom: footer.top; left: parent.left; right: parent.right }
        contentWidth: width
        contentHeight: body.implicitHeight
        boundsBehavior: Flickable.StopAtBounds
        interactive: contentHeight > height
        clip: interactive
        T.ScrollBar.vertical: AppScrollBar {}

        Column {
            id: body
            x: dialog.padding
            width: scroller.width - 2 * dialog.padding
            spacing: 16
        }
    }

    ScrollEdge { anchors.top: scroller.top; visible: scroller.contentY >= 1 }
    ScrollEdge {
        anchors.bottom: scroller.bottom
        visible: scroller.contentHeight - scroller.height - scroller.contentY >= 1
    }

    Item {
        id: footer

        anchors.bottom: parent.bottom
        width: parent.width
        height: buttons.implicitHeight > 0 ? buttons.implicitHeight + 2 * dialog.padding : dialog.padding

        ToastFloor {}
        Row {
            id: leadingSlot
            anchors { left: parent.left; leftMargin: dialog.padding - 8; verticalCenter: parent.verticalCenter }
        }

        Grid {
            id: buttons

            readonly property real room: dialog.width - 2 * dialog.padding - leadingSlot.width
            readonly property real wanted: {
                let sum = 0
                for (let index = 0; index < children.length; ++index)
                    sum += children[index].visible ? children[index].implicitWidth + spacing : 0
                return sum - spacing
            }

            anchors { right: parent.right; rightMargin: dialog.padding; verticalCenter: parent.verticalCenter }
            spacing: 8
            // Long labels go below each other rather than out of the dialog.
            columns: wanted > room ? 1 : Math.max(1, children.length)
            horizontalItemAlignment: Grid.AlignRight
        }
    }
}
