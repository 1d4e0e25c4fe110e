import QtQuick
import QtQuick.Layouts
import Kivora.AdminFigures
import Kivora.Ui

/// How the service does, at a glance and in detail.
FiguresFrame {
    id: view

    title: "用户运营分析"
    figures: page
    scroller: body

    ObservabilityDashboardPage { id: page }

    ScrollingBody {
        id: body

        sideMargin: 16
        maximumWidth: Columns.lists
        spacing: 16

        SurfaceCard {
            width: parent.width
            color: Theme.secondaryContainer

            RowLayout {
                spacing: 12

                Icon { name: "insights"; color: Theme.onSecondaryContainer }
                AppText {
                    Layout.fillWidth: true
                    text: page.rangeText
                    font: Theme.titleMedium
                    color: Theme.onSecondaryContainer
                }
            }
        }
        Grid {
            id: summary

            readonly property bool isWide: width > 720
            readonly property real tileWidth: (width - (columns - 1) * spacing) / columns

            width: parent.width
            columns: isWide ? 3 : 2
            spacing: 12

            Repeater {
                model: page.metrics

                SummaryMetric {
                    required property var modelData

                    width: summary.tileWidth
                    height: width / (summary.isWide ? 2.4 : 1.75)
                    iconName: modelData.icon
                    label: modelData.label
                    value: modelData.value
                }
            }
        }
        Repeater {
            model: page.sections

            DashboardSection {
                required property var modelData

                width: parent.width
                section: modelData
            }
        }
    }
}
