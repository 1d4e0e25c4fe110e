import QtQuick
import Kivora.Ui

/// Who said something, and when. A long name leaves room for the time.
Item {
    id: line

    required property string name
    required property string time

    implicitWidth: author.implicitWidth + 6 + when.implicitWidth
    implicitHeight: author.implicitHeight

    AppText {
        id: author

        width: Math.min(implicitWidth, Math.max(line.width - 6 - when.implicitWidth, line.width / 2))
        text: line.name
        font.pixelSize: 13
        font.weight: Font.Bold
    }
    AppText {
        id: when

        anchors { left: author.right; leftMargin: 6; right: line.right; baseline: author.baseline }
        text: line.time
        color: Theme.onSurfaceVariant
        font.pixelSize: 12
    }
}
