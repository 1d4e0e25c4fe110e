import QtQuick
import Kivora.Ui

/// A place in a ranking; the first three stand out, the first most.
Item {
    id: badge

    required property int rank

    implicitWidth: 34
    implicitHeight: 28

    Rectangle {
        anchors.centerIn: parent
        visible: badge.rank <= 3
        width: 28
        height: 28
        radius: 14
        color: badge.rank <= 1 ? Theme.primary : Theme.primaryContainer
    }
    AppText {
        anchors.centerIn: parent
        text: badge.rank
        font.pixelSize: 14
        font.weight: badge.rank <= 3 ? Font.Bold : Font.Medium
        color: badge.rank <= 1 ? Theme.onPrimary : badge.rank <= 3 ? Theme.onPrimaryContainer : Theme.onSurfaceVariant
    }
}
