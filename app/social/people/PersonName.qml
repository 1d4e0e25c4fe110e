import QtQuick
import Kivora.Ui

/// A name in one line, followed by its marks, which are its children.
Item {
    id: person

    default property alias marks: row.data
    required property string name
    property color color: Theme.onSurface
    readonly property real marksWidth: row.width > 0 ? row.width + row.spacing : 0

    implicitWidth: label.implicitWidth + marksWidth
    implicitHeight: label.implicitHeight

    AppText {
        id: label

        width: Math.min(implicitWidth, Math.max(0, person.width - person.marksWidth))
        text: person.name
        color: person.color
        font.pixelSize: 15
        font.weight: Font.Bold
        Accessible.ignored: true
    }
    Row {
        id: row

        anchors { left: label.right; leftMargin: spacing; verticalCenter: label.verticalCenter }
        spacing: 6
    }
}
