import QtQuick
import Kivora.Ui

/// Rows of some height, for pages and sheets that have nothing to say.
Column {
    id: rows

    property int count: 12

    Repeater {
        model: rows.count
        Item {
            id: row
            required property int index
            width: rows.width
            height: 64

            RemoteImage {
                x: 16
                y: 10
                width: 44
                height: 44
                radius: row.index % 2 ? 22 : 10
                source: OverlaySamples.picture
            }
            AppText {
                x: 76
                y: 12
                font: Theme.titleSmall
                text: AppStrings.text("第 " + (row.index + 1) + " 集", "Episode " + (row.index + 1))
            }
            AppText {
                x: 76
                y: 34
                color: Theme.onSurfaceVariant
                text: AppStrings.text("24 分钟 · 已看完", "24 minutes · watched")
            }
        }
    }
}
