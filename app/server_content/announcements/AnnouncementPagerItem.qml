import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// The way to the announcement before or after the one that is open.
TileInk {
    id: item

    required property string label
    required property string title

    text: `${label}: ${title}`
    horizontalPadding: 12
    verticalPadding: 12
    radius: 12

    RowLayout {
        spacing: 12

        AppText {
            text: item.label
            color: Theme.onSurfaceVariant
        }
        AppText {
            Layout.fillWidth: true
            text: item.title
        }
        Icon {
            name: "chevron_right"
            size: 20
            color: Theme.onSurfaceVariant
        }
    }
}
