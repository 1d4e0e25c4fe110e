import QtQuick
import QtQuick.Layouts
import Kivora.Couple
import Kivora.Ui

/// A favourite or a film that two people share.
Item {
    id: row

    required property sharedTicket item
    required property int index
    required property bool isMovie
    readonly property color tagColor: item.isOwn ? Theme.primary : Tones.couple

    implicitHeight: ticket.implicitHeight

    TicketCard {
        id: ticket

        width: row.width
        title: row.item.title
        titleLines: 2
        number: row.index + 1
        coverUrl: row.item.coverUrl
        iconName: row.isMovie ? "movie" : "favorite"
        iconColor: row.isMovie ? Theme.primary : Tones.couple
        iconGround: Qt.alpha(iconColor, 0.1)

        RowLayout {
            spacing: 8

            PillBadge {
                text: row.item.tag
                radius: 5
                color: Qt.alpha(row.tagColor, 0.14)
                textColor: row.tagColor
            }
            AppText {
                Layout.fillWidth: true
                text: row.item.date
                font: Theme.bodySmall
                color: Theme.onSurfaceVariant
            }
        }
        RowLayout {
            visible: row.item.detail !== ""
            spacing: 4

            Icon {
                Layout.alignment: Qt.AlignTop
                visible: name !== ""
                name: row.item.detailIcon
                size: 14
            }
            AppText {
                Layout.fillWidth: true
                text: row.item.detail
                font: Theme.bodySmall
                color: Theme.onSurfaceVariant
                wrapMode: Text.Wrap
                maximumLineCount: 4
            }
        }
    }
}
