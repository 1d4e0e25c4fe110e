import QtQuick
import Kivora.Ui

/// The name of a part of a page, with its icon.
Row {
    id: root

    required property string iconName
    required property string text

    spacing: 8

    Icon {
        name: root.iconName
        size: 20
        color: Theme.primary
        anchors.verticalCenter: parent.verticalCenter
    }
    AppText {
        text: root.text
        font: Theme.titleMedium
        anchors.verticalCenter: parent.verticalCenter
        Accessible.role: Accessible.Heading
    }
}
