import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// One report with its state. Its children stand below it: what there is to do about it.
SurfaceCard {
    id: card

    /// A RoomReport.
    required property var report
    /// Who reported whose room is for administrators.
    property bool hasNames: false
    default property alias actions: lines.data
    readonly property var look: [
        { label: "待处理", color: Tones.urgent },
        { label: "已处理", color: Theme.primary },
        { label: "已忽略", color: Theme.onSurfaceVariant }
    ][report.state]

    component Line: AppText {
        Layout.fillWidth: true
        wrapMode: Text.Wrap
    }
    component FaintLine: Line {
        color: Theme.onSurfaceVariant
        font: Theme.bodySmall
    }

    radius: 20

    ColumnLayout {
        id: lines

        spacing: 6

        RowLayout {
            spacing: 8

            Line {
                text: "房间号: " + card.report.roomCode
                font: Theme.titleMedium
            }
            PillBadge {
                text: card.look.label
                textColor: card.look.color
                color: Qt.alpha(card.look.color, 0.1)
            }
        }
        Line {
            visible: card.hasNames
            text: "举报人: " + card.report.reporterName
        }
        Line {
            visible: card.hasNames
            text: "房主: " + card.report.ownerName
        }
        Line { text: "举报原因: " + card.report.reason }
        FaintLine { text: "举报时间: " + card.report.createdAt }
        FaintLine {
            visible: card.report.processedAt !== ""
            text: "处理时间: " + card.report.processedAt
        }
        Rectangle {
            Layout.fillWidth: true
            implicitHeight: note.height + 24
            visible: card.report.adminNote !== ""
            radius: 8
            color: Theme.surfaceContainerHighest

            Column {
                id: note

                x: 12
                y: 12
                width: parent.width - 24
                spacing: 4

                AppText {
                    text: "处理备注"
                    color: Theme.primary
                    font: Theme.labelMedium
                }
                AppText {
                    width: parent.width
                    text: card.report.adminNote
                    wrapMode: Text.Wrap
                }
            }
        }
    }
}
