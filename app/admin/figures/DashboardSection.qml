import QtQuick
import QtQuick.Layouts
import Kivora.AdminFigures
import Kivora.Ui

/// One subject of the dashboard: a chart where there is one, and the figures in rows.
SurfaceCard {
    id: card

    /// As dashboard_figures.h describes it.
    required property var section
    readonly property bool hasSources: (section.sources ?? []).length > 0

    background: Rectangle {
        radius: card.radius
        color: "transparent"
        border.color: Theme.outlineVariant
    }

    ColumnLayout {
        spacing: 12

        RowLayout {
            spacing: 8

            Icon { name: card.section.icon; isOutlined: true; size: 20; color: Theme.primary }
            AppText {
                Layout.fillWidth: true
                text: card.section.title
                font: Theme.titleMedium
                Accessible.role: Accessible.Heading
            }
        }
        AppText {
            Layout.fillWidth: true
            Layout.margins: 16
            visible: card.section.groups.length === 0
            text: card.section.emptyText
            color: Theme.onSurfaceVariant
            horizontalAlignment: Text.AlignHCenter
        }
        Loader {
            Layout.fillWidth: true
            active: card.section.trend !== undefined
            visible: active
            sourceComponent: ActiveUsersChartCard { trend: card.section.trend }
        }
        Loader {
            Layout.fillWidth: true
            active: card.hasSources
            visible: active
            sourceComponent: ParseSourceSuccessChart { sources: card.section.sources }
        }
        Repeater {
            model: card.section.groups

            Column {
                id: group

                required property var modelData
                required property int index

                Layout.fillWidth: true

                Divider {
                    width: parent.width
                    visible: group.index > 0
                }
                AppText {
                    topPadding: group.index > 0 ? 12 : 0
                    visible: text !== ""
                    text: group.modelData.heading
                    font: Theme.labelLarge
                    color: Theme.onSurfaceVariant
                    Accessible.role: Accessible.Heading
                }
                Repeater {
                    model: group.modelData.rows

                    DashboardStatTile {
                        required property var modelData

                        width: group.width
                        title: modelData.title
                        subtitle: modelData.subtitle
                        value: modelData.value
                    }
                }
            }
        }
    }
}
