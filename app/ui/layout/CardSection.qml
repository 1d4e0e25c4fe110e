import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// A titled card around one child.
ColumnLayout {
    id: section

    default property alias child: card.child
    required property string title
    property alias padding: card.padding

    spacing: 8

    SectionTitle {
        Layout.fillWidth: true
        Layout.leftMargin: 16
        Layout.rightMargin: 16
        title: section.title
    }
    SurfaceCard {
        id: card

        Layout.fillWidth: true
    }
}
