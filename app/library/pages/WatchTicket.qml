import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// What the viewing archive knows of one film or episode.
TicketCard {
    id: ticket

    required property var record

    hasLongPress: record.id !== ""
    radius: Theme.radiusCard
    title: record.title
    coverUrl: record.coverUrl
    iconName: record.isEpisode ? "tv" : "movie"
    stubWidth: 56
    stubMargin: 12

    RowLayout {
        spacing: 4

        AppText {
            Layout.fillWidth: true
            text: ticket.record.detail
            font: Theme.bodySmall
            color: Theme.onSurfaceVariant
        }
        Icon {
            visible: ticket.record.wasTogether
            name: "favorite"
            size: 14
            color: Theme.error
        }
        AppText {
            visible: ticket.record.wasTogether
            text: "一起看"
            font: Theme.labelSmall
            color: Theme.onSurfaceVariant
        }
    }
}
