import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// The heading of a group, marked by a small bar; what it is given as a child stands at its end.
RowLayout {
    id: heading

    default property alias trailing: end.data
    required property string label

    spacing: 8

    Rectangle {
        implicitWidth: 4
        implicitHeight: 15
        radius: 2
        color: Theme.primary
    }
    AppText {
        Layout.fillWidth: true
        text: heading.label
        wrapMode: Text.Wrap
        font.pixelSize: 14
        font.weight: Font.ExtraBold
        font.letterSpacing: 0.3
        maximumLineCount: 2
        Accessible.role: Accessible.Heading
    }
    RowLayout {
        id: end

        visible: children.length > 0
    }
}
