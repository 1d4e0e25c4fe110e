import QtQuick
import QtQuick.Layouts
import Kivora.AdminAccounts
import Kivora.Ui

/// A room or a message of somebody.
SurfaceCard {
    id: card

    required property userActivity activity

    radius: 16
    padding: 14

    RowLayout {
        spacing: 16

        ColumnLayout {
            spacing: 4

            AppText {
                Layout.fillWidth: true
                text: card.activity.title
                wrapMode: Text.Wrap
                font.pixelSize: 14
                font.weight: card.activity.isSystem ? Font.Normal : Font.DemiBold
                font.italic: card.activity.isSystem
                color: card.activity.isSystem ? Theme.tertiary : Theme.onSurface
            }
            AppText {
                Layout.fillWidth: true
                text: card.activity.details
                wrapMode: Text.Wrap
                font: Theme.bodySmall
                color: Theme.onSurfaceVariant
            }
        }
        AppText {
            text: card.activity.figures
            horizontalAlignment: Text.AlignRight
            font: Theme.bodySmall
            color: Theme.onSurfaceVariant
        }
    }
}
