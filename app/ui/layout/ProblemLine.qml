import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// Says what went wrong in a form; takes no room while nothing has.
RowLayout {
    id: line

    required property string text

    visible: text !== ""
    spacing: 8

    Icon {
        name: "error_outline"
        size: 20
        color: Theme.error
    }
    AppText {
        Layout.fillWidth: true
        text: line.text
        color: Theme.error
        wrapMode: Text.Wrap
        Accessible.role: Accessible.AlertMessage
    }
}
