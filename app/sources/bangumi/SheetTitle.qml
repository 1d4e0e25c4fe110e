import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// The first line of a sheet, with the way out.
RowLayout {
    id: line

    required property string title

    signal closed

    x: 24
    width: parent.width - 36

    AppText {
        Layout.fillWidth: true
        text: line.title
        font: Theme.titleLarge
        Accessible.role: Accessible.Heading
    }
    IconButton {
        iconName: "close"
        text: "关闭"
        onClicked: line.closed()
    }
}
