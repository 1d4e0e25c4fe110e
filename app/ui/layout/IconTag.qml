import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// A small remark with an icon: "公开", "私密".
T.Control {
    id: tag

    required property string iconName
    required property string label
    /// Stands out from the others.
    property bool isLit: false
    property color color: isLit ? Theme.primaryContainer : Tones.chip
    property color foreground: isLit ? Theme.onPrimaryContainer : Theme.onSurfaceVariant

    horizontalPadding: 8
    verticalPadding: 1
    implicitWidth: implicitContentWidth + leftPadding + rightPadding
    implicitHeight: implicitContentHeight + topPadding + bottomPadding
    Accessible.role: Accessible.StaticText
    Accessible.name: label

    background: Rectangle {
        radius: height / 2
        color: tag.color
    }
    contentItem: Row {
        spacing: 3

        Icon {
            anchors.verticalCenter: parent.verticalCenter
            name: tag.iconName
            size: 11
            color: tag.foreground
        }
        AppText {
            text: tag.label
            font: Theme.labelSmall
            color: tag.foreground
            Accessible.ignored: true
        }
    }
}
