import QtQuick
import Kivora.Ui

/// The last check-ins, or what became of the points.
SheetFrame {
    id: view

    required property string title
    required property var rows
    required property string emptyText

    heightFactor: 0.7
    Accessible.name: title
    head: SheetHead { title: view.title }
    content: Column {
        x: 8
        width: view.width - 16
        bottomPadding: 24

        AppText {
            width: parent.width
            topPadding: 32
            bottomPadding: 32
            visible: view.rows.length === 0
            text: view.emptyText
            color: Theme.onSurfaceVariant
            horizontalAlignment: Text.AlignHCenter
        }
        Repeater {
            model: view.rows

            ActionTile {
                id: row

                required property var modelData

                width: parent.width
                isTappable: false
                iconName: modelData.icon
                title: modelData.title
                subtitle: modelData.subtitle

                AppText {
                    text: row.modelData.points
                    color: row.modelData.points.startsWith("+") ? Theme.primary : Theme.onSurfaceVariant
                    font.weight: Font.Bold
                }
            }
        }
    }
}
