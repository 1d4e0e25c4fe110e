import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// How often the links of each source could be read.
ChartPanel {
    id: chart

    /// Each with "name", "share", "isGood" and "value".
    required property var sources

    description: "解析源成功率柱状图"

    Column {
        Repeater {
            model: chart.sources

            RowLayout {
                id: row

                required property var modelData

                width: parent.width
                height: implicitHeight + 14
                spacing: 10

                AppText {
                    Layout.preferredWidth: 82
                    text: row.modelData.name
                    font.pixelSize: 12
                }
                AppProgressBar {
                    Layout.fillWidth: true
                    implicitHeight: 10
                    value: row.modelData.share
                    barColor: row.modelData.isGood ? Theme.primary : Theme.error
                    color: Tones.chip
                }
                AppText {
                    Layout.preferredWidth: 76
                    text: row.modelData.value
                    font.pixelSize: 12
                    font.weight: Font.DemiBold
                    horizontalAlignment: Text.AlignRight
                }
            }
        }
    }
}
