import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// Stands in place of rooms and says why there are none.
SurfaceCard {
    id: card

    required property string iconName
    required property string message
    required property string actionLabel

    signal actionRequested

    RowLayout {
        spacing: 12

        Icon {
            name: card.iconName
            isOutlined: true
            color: Theme.onSurfaceVariant
        }
        AppText {
            Layout.fillWidth: true
            text: card.message
            wrapMode: Text.Wrap
            color: Theme.onSurfaceVariant
        }
        TextButton {
            text: card.actionLabel
            onClicked: card.actionRequested()
        }
    }
}
