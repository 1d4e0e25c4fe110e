import QtQuick
import QtQuick.Layouts
import Kivora.AdminFigures
import Kivora.Ui

/// Two figures of some days, drawn over each other.
ChartPanel {
    id: card

    required property trend trend

    description: trend.description

    ColumnLayout {
        spacing: 8

        RowLayout {
            spacing: 14

            ChartLegendItem { color: Theme.primary; label: card.trend.lineLabel }
            ChartLegendItem { color: Theme.tertiary; label: card.trend.barLabel }
            AppText {
                Layout.fillWidth: true
                text: `最近 ${card.trend.dayCount} 天`
                font.pixelSize: 12
                color: Theme.onSurfaceVariant
                horizontalAlignment: Text.AlignRight
            }
        }
        ActiveUsersChartPainter {
            Layout.fillWidth: true
            implicitHeight: 190
            trend: card.trend
            lineColor: Theme.primary
            barColor: Theme.tertiary
            gridColor: Theme.outlineVariant
            labelColor: Theme.onSurfaceVariant
            font { family: Theme.bodySmall.family; pixelSize: 10 }
        }
        AppText {
            Layout.fillWidth: true
            text: card.trend.latestText
            font.pixelSize: 12
        }
    }
}
