import QtQuick
import Kivora.Ui

/// A titled card of RoomInfoCard.
Column {
    id: section

    required property string title
    required property string iconName
    default property alias content: body.data

    spacing: 8

    AppText {
        text: section.title
        font: Theme.titleSmall
        color: Theme.onSurfaceVariant
        Accessible.role: Accessible.Heading
    }
    Rectangle {
        width: parent.width
        height: body.height + 24
        radius: Theme.radiusMedium
        color: Tones.card

        Icon {
            x: 12
            y: 12
            name: section.iconName
            isOutlined: true
            size: 20
            color: Theme.primary
        }
        Column {
            id: body

            x: 42
            y: 12
            width: parent.width - x - 12
            spacing: 8
        }
    }
}
