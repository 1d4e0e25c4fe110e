import QtQuick
import Kivora.Core
import Kivora.Ui

/// A sheet in which something is filled in and sent. Its title and buttons stay in view; the fields scroll.
///
///     EditorSheet {
///         title: AppStrings.text("编辑公告", "Edit announcement")
///         isBusy: page.isSaving
///         canAccept: page.isComplete
///         onAccepted: page.save()        // closes the route once the service has accepted it
///         AppTextField { width: parent.width; label: "标题" }
///     }
///
/// While it is busy it stays open, whatever is clicked, so that nothing typed is lost when the request fails.
/// Whoever leaves it without a button is asked first when something was changed.
SheetFrame {
    id: sheet

    property string title
    property string subtitle
    property string confirmLabel: AppStrings.textBeside(title, "保存", "Save")
    property bool isBusy: false
    property bool canAccept: true
    /// Whoever opened it keeps what was typed.
    property bool keepsEdits: false
    /// Set by whoever fills in what an UnsentText has found.
    property alias holdsUnsent: edits.holdUnsent
    property alias spacing: column.spacing
    /// Further buttons, at the other end of the row.
    property alias leading: leadingSlot.data
    default property alias fields: column.data

    signal accepted

    function confirm(event: KeyEvent): void {
        event.accepted = !event.isAutoRepeat
        if (canAccept && !isBusy && !event.isAutoRepeat)
            accepted()
    }

    heightFactor: 0.9
    Accessible.name: title
    Keys.onReturnPressed: event => confirm(event)
    Keys.onEnterPressed: event => confirm(event)

    Binding {
        target: sheet.route
        property: "holdsBack"
        value: sheet.isBusy || !sheet.keepsEdits
    }
    Connections {
        target: sheet.route
        function onBackRequested(): void {
            if (!sheet.isBusy)
                edits.leave()
        }
    }
    SheetEdits {
        id: edits

        fields: column
        onLeft: sheet.route.close()
    }

    head: SheetHead {
        title: sheet.title
        subtitle: sheet.subtitle
    }
    content: Column {
        id: column

        x: 24
        width: sheet.width - 48
        topPadding: 2
        bottomPadding: 8
        spacing: 16
        enabled: !sheet.isBusy
    }
    foot: Item {
        width: sheet.width
        height: 72

        Row {
            id: leadingSlot
            anchors { left: parent.left; leftMargin: 16; verticalCenter: parent.verticalCenter }
        }
        Row {
            anchors { right: parent.right; rightMargin: 24; verticalCenter: parent.verticalCenter }
            spacing: 8

            TextButton {
                text: AppStrings.textBeside(sheet.title, "取消", "Cancel")
                enabled: !sheet.isBusy
                onClicked: sheet.route.close()
            }
            FilledButton {
                text: sheet.confirmLabel
                enabled: sheet.canAccept
                isBusy: sheet.isBusy
                onClicked: sheet.accepted()
            }
        }
    }
}
