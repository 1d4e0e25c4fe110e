import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// The seasons of the last years and of the next one. Closes with the key of the chosen one: "2025Q2".
SheetFrame {
    id: sheet

    required property string seasonKey
    required property int thisYear
    /// What the quarters are called.
    required property var quarters

    heightFactor: 0.72
    Accessible.name: "放送季度"

    head: SheetHead { title: "放送季度" }

    Repeater {
        model: 10

        RowLayout {
            id: row

            required property int index
            readonly property int year: sheet.thisYear + 1 - index

            x: 24
            width: parent.width - 48
            height: 56
            spacing: 16

            AppText {
                Layout.preferredWidth: 40
                text: row.year
                font: Theme.titleMedium
            }
            SegmentedChoiceBar {
                Layout.fillWidth: true
                Layout.fillHeight: false
                options: sheet.quarters.map((name, place) => `${row.year}Q${place + 1}`)
                selected: sheet.seasonKey
                labelOf: key => sheet.quarters[Number(key.slice(-1)) - 1]
                onChosen: key => sheet.route.close(key)
            }
        }
    }
    Item { width: 1; height: 16 }
}
