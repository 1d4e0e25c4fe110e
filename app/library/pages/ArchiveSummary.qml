import QtQuick
import QtQuick.Layouts
import Kivora.LibraryPages
import Kivora.Ui

/// What one has watched, in four numbers.
SurfaceCard {
    id: summary

    required property ViewingArchivePage page

    child: ColumnLayout {
        spacing: 20

        RowLayout {
            spacing: 12

            Rectangle {
                implicitWidth: 44
                implicitHeight: 44
                radius: Theme.radiusMedium
                color: Theme.primaryContainer

                Icon {
                    anchors.centerIn: parent
                    name: "movie"
                    color: Theme.onPrimaryContainer
                }
            }
            ColumnLayout {
                spacing: 2

                AppText {
                    Layout.fillWidth: true
                    text: "观影档案"
                    font: Theme.titleMedium
                }
                AppText {
                    Layout.fillWidth: true
                    text: "在 Kivora 一起看过的片子"
                    font: Theme.bodySmall
                    color: Theme.onSurfaceVariant
                }
            }
            PillBadge { text: "本月 " + summary.page.monthCount + " 场" }
        }
        RowLayout {
            spacing: 8

            ArchiveStatTile {
                Layout.fillWidth: true
                Layout.preferredWidth: 1
                iconName: "schedule"
                value: summary.page.duration
                unit: summary.page.durationUnit
                label: "累计时长"
            }
            ArchiveStatTile {
                Layout.fillWidth: true
                Layout.preferredWidth: 1
                iconName: "check_circle"
                value: summary.page.finishedCount
                unit: "场"
                label: "看完"
            }
            ArchiveStatTile {
                Layout.fillWidth: true
                Layout.preferredWidth: 1
                iconName: "favorite_border"
                value: summary.page.togetherCount
                unit: "场"
                label: "一起看"
            }
            ArchiveStatTile {
                Layout.fillWidth: true
                Layout.preferredWidth: 1
                iconName: "calendar_month"
                value: summary.page.monthCount
                unit: "场"
                label: "本月"
            }
        }
    }
}
