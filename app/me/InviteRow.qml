import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// Somebody who came by an invitation, or who has invited others.
TileInk {
    id: row

    /// From 1; 0 for a list that ranks nobody.
    required property int rank
    required property string name
    required property string detail

    isTappable: false
    text: `${name}, ${detail}`
    horizontalPadding: 16
    verticalPadding: 10

    RowLayout {
        spacing: 14

        Avatar {
            visible: row.rank === 0
            name: row.name
            size: 36
        }
        Rectangle {
            visible: row.rank > 0
            implicitWidth: 30
            implicitHeight: 30
            radius: 15
            color: row.rank === 1 ? Theme.primary : row.rank <= 3 ? Theme.primaryContainer : Theme.surfaceContainerHighest

            AppText {
                anchors.centerIn: parent
                text: row.rank
                color: row.rank === 1 ? Theme.onPrimary : row.rank <= 3 ? Theme.onPrimaryContainer : Theme.onSurfaceVariant
                font.weight: Font.Bold
            }
        }
        TileText {
            Layout.fillWidth: true
            title: row.name
            subtitle: row.rank === 0 ? row.detail : ""
        }
        AppText {
            visible: row.rank > 0
            text: row.detail
            color: Theme.onSurfaceVariant
        }
    }
}
