import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// Where one stands oneself, over a ranking.
SurfaceCard {
    id: card

    required property string title
    required property string detail

    color: Theme.primaryContainer
    radius: 24

    RowLayout {
        spacing: 16

        Icon {
            name: "emoji_events"
            size: 32
            color: Theme.onPrimaryContainer
        }
        TileText {
            title: card.title
            titleSize: 16
            titleColor: Theme.onPrimaryContainer
            subtitle: card.detail
            subtitleSize: 13
            subtitleColor: Qt.alpha(Theme.onPrimaryContainer, 0.8)
        }
    }
}
