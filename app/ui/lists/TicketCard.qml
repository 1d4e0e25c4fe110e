import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// Something watched, in the shape of a cinema ticket: the cover is its stub, and two notches mark where it
/// tears. Its children stand below the title:
///
///     TicketCard { title: film.name; number: index + 1; coverUrl: film.cover; AppText { … } }
PressableCard {
    id: ticket

    default property alias lines: texts.data
    required property string title
    /// Its place in the list, from 1.
    required property int number
    property string coverUrl
    /// In place of a cover.
    property string iconName: "movie"
    property color iconColor: Theme.onSecondaryContainer
    property color iconGround: Theme.secondaryContainer
    property real stubWidth: 70
    /// Around the cover, which else fills its end of the ticket.
    property real stubMargin: 0
    property int titleLines: 1

    readonly property real tearX: 2 * stubMargin + stubWidth + 4.5
    readonly property real innerRadius: stubMargin > 0 ? Theme.radiusSmall : 0
    readonly property real outerRadius: stubMargin > 0 ? Theme.radiusSmall : radius
    readonly property Component stand: RoundedBox {
        topLeftRadius: ticket.outerRadius
        bottomLeftRadius: ticket.outerRadius
        topRightRadius: ticket.innerRadius
        bottomRightRadius: ticket.innerRadius
        color: ticket.iconGround

        Icon {
            anchors.centerIn: parent
            name: ticket.iconName
            color: ticket.iconColor
        }
    }

    isTappable: false
    implicitHeight: Math.max(80, texts.implicitHeight + 24)
    padding: 0
    // The cover is round by itself.
    layer.enabled: false
    radius: 14
    accessibleName: title

    child: Item {
        RemoteImage {
            x: ticket.stubMargin
            y: ticket.stubMargin
            width: ticket.stubWidth
            height: ticket.height - 2 * ticket.stubMargin
            source: ticket.coverUrl
            radius: ticket.outerRadius
            rightRadius: ticket.innerRadius
            placeholder: ticket.stand
            errorView: ticket.stand
            Accessible.ignored: true
        }
        DashedLinePainter {
            x: ticket.tearX - width / 2
            y: 10
            width: 3
            height: ticket.height - 20
            isVertical: true
            color: Theme.outlineVariant
        }
        Repeater {
            model: [0, ticket.height]

            Rectangle {
                required property real modelData

                x: ticket.tearX - width / 2
                y: modelData - height / 2
                width: 14
                height: 14
                radius: 7
                color: Theme.surface
            }
        }
        ColumnLayout {
            id: texts

            anchors { left: parent.left; right: parent.right; verticalCenter: parent.verticalCenter }
            anchors { leftMargin: ticket.tearX + 12; rightMargin: 14 }
            spacing: 4

            RowLayout {
                spacing: 8

                AppText {
                    Layout.fillWidth: true
                    text: ticket.title
                    wrapMode: ticket.titleLines > 1 ? Text.Wrap : Text.NoWrap
                    maximumLineCount: ticket.titleLines
                    font.weight: Font.Bold
                }
                AppText {
                    Layout.alignment: Qt.AlignTop
                    text: "NO." + String(ticket.number).padStart(2, "0")
                    font: Theme.labelSmall
                    color: Theme.outline
                }
            }
        }
    }
}
