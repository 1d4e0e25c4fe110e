import QtQuick
import QtQuick.Layouts
import Kivora.Quark
import Kivora.Ui

/// How full the drive is. Nothing is shown while that is not known. `isLarge` for the account's own page, with
/// the kind of its membership.
SurfaceCard {
    id: card

    required property var capacity
    property bool isLarge: false
    readonly property color tone: capacity.isNearlyFull ? Theme.error : Theme.primary

    visible: capacity.isKnown
    implicitHeight: visible ? implicitContentHeight + topPadding + bottomPadding : 0
    radius: isLarge ? 18 : 16

    ColumnLayout {
        spacing: 8

        Item {
            Layout.fillWidth: true
            implicitHeight: used.implicitHeight

            AppText {
                id: used

                text: card.capacity.used
                font.pixelSize: card.isLarge ? 20 : 15
                font.weight: Font.Bold
            }
            AppText {
                anchors { left: used.right; leftMargin: 6; baseline: used.baseline }
                text: "/ " + card.capacity.total
                color: Theme.onSurfaceVariant
                font.pixelSize: card.isLarge ? 14 : 12
            }
            PillBadge {
                anchors { right: parent.right; verticalCenter: parent.verticalCenter }
                visible: card.isLarge && text !== ""
                text: card.capacity.memberLabel
            }
        }
        AppProgressBar {
            Layout.fillWidth: true
            implicitHeight: card.isLarge ? 8 : 6
            value: card.capacity.ratio
            barColor: card.tone
            color: Tones.chip
        }
        AppText {
            Layout.fillWidth: true
            text: card.capacity.usage
            color: card.capacity.isNearlyFull ? Theme.error : Theme.onSurfaceVariant
            font.pixelSize: 12
            font.weight: card.capacity.isNearlyFull && card.isLarge ? Font.Bold : Font.Normal
        }
    }
}
