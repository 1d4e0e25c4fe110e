import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// A small remark with an icon: "公开", "私密".
T.Control {
    id: tag

    required property string iconName
    required property string label
<<<<<<< HEAD
    /// Stands out from the others.
    property bool isLit: false
    readonly property color contentColor: isLit ? Theme.onPrimaryContainer : Theme.onSurfaceVariant
=======
    property color color: Tones.chip
    property color foreground: Theme.onSurfaceVariant
>>>>>>> hub/notices

    horizontalPadding: 8
    verticalPadding: 1
    implicitWidth: implicitContentWidth + leftPadding + rightPadding
    implicitHeight: implicitContentHeight + topPadding + bottomPadding
    Accessible.role: Accessible.StaticText
    Accessible.name: label

    background: Rectangle {
        radius: height / 2
<<<<<<< HEAD
        color: tag.isLit ? Theme.primaryContainer : Tones.chip
=======
        color: tag.color
>>>>>>> hub/notices
    }
    contentItem: Row {
        spacing: 3

        Icon {
            anchors.verticalCenter: parent.verticalCenter
            name: tag.iconName
            size: 11
<<<<<<< HEAD
            color: tag.contentColor
=======
            color: tag.foreground
>>>>>>> hub/notices
        }
        AppText {
            text: tag.label
            font: Theme.labelSmall
<<<<<<< HEAD
            color: tag.contentColor
=======
            color: tag.foreground
>>>>>>> hub/notices
            Accessible.ignored: true
        }
    }
}
