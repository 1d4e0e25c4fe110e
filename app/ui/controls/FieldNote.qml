import QtQuick
import Kivora.Ui

/// The line below a field: what is wrong, else what helps, and how much is written.
Item {
    id: root

    property string helperText
    property string errorText
    property int length: 0
    /// Above 0 the count is shown.
    property int maximumLength: 0

    implicitHeight: helperText !== "" || errorText !== "" || maximumLength > 0 ? note.implicitHeight + 4 : 0
    visible: implicitHeight > 0

    AppText {
        id: note
        anchors { left: parent.left; leftMargin: 16; right: count.left; rightMargin: 8; bottom: parent.bottom }
        text: root.errorText !== "" ? root.errorText : root.helperText
        font: Theme.bodySmall
        color: root.errorText !== "" ? Theme.error : Theme.onSurfaceVariant
        wrapMode: Text.Wrap
        Accessible.role: root.errorText !== "" ? Accessible.AlertMessage : Accessible.StaticText
    }
    AppText {
        id: count
        anchors { right: parent.right; rightMargin: 16; top: note.top }
        width: root.maximumLength > 0 ? implicitWidth : 0
        visible: root.maximumLength > 0
        text: root.length + "/" + root.maximumLength
        font: Theme.bodySmall
        color: root.length > root.maximumLength ? Theme.error : Theme.onSurfaceVariant
    }
}
