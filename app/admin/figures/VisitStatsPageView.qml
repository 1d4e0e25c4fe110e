import QtQuick
import QtQuick.Layouts
import Kivora.AdminFigures
import Kivora.Ui

/// How often people came this week, and who came today.
FiguresFrame {
    id: view

    title: "访问统计"
    figures: page
    hasDates: false
    scroller: tabs.currentIndex === 0 ? trend : visitors

    VisitStatsPage { id: page }

    AppTabBar {
        id: tabs

        anchors.horizontalCenter: parent.horizontalCenter
        width: Math.min(parent.width, Columns.lists)

        AppTabButton { text: "访问趋势" }
        AppTabButton { text: "今日访问" }
    }
    Item {
        anchors { top: tabs.bottom; bottom: parent.bottom }
        width: parent.width
        clip: true

        ScrollingBody {
            id: trend

            visible: tabs.currentIndex === 0
            topMargin: 8
            sideMargin: 16
            spacing: 8

            SurfaceCard {
                width: parent.width
                radius: 24
                padding: 24
                color: Theme.primaryContainer

                ColumnLayout {
                    spacing: 2

                    RowLayout {
                        spacing: 6

                        Icon { name: "visibility"; size: 18; color: Theme.onPrimaryContainer }
                        AppText { text: "今日访问"; font.pixelSize: 13; color: Theme.onPrimaryContainer }
                    }
                    AppText {
                        Layout.topMargin: 6
                        text: page.todayCount
                        font.pixelSize: 32
                        font.weight: Font.ExtraBold
                        color: Theme.onPrimaryContainer
                    }
                    AppText {
                        text: `近 7 天总访问 ${page.weekCount}`
                        font.pixelSize: 13
                        color: Theme.onPrimaryContainer
                    }
                }
            }
            Item { width: 1; height: 8 }
            AccentLabel {
                width: parent.width
                label: "近 7 天访问趋势"
            }
            Repeater {
                model: page.days

                DayShareCard {
                    required property var modelData

                    width: parent.width
                    label: modelData.label
                    amount: modelData.amount
                    share: modelData.share
                }
            }
        }
        AppListView {
            id: visitors

            /// The rows that a person has opened, also those that are out of sight.
            property var openRows: []

            anchors.fill: parent
            sideMargin: 16
            visible: tabs.currentIndex === 1 && count > 0
            model: page.visitors
            onModelChanged: openRows = []
            spacing: 8
            topMargin: 12
            bottomMargin: 24

            delegate: VisitorCard {
                required property var modelData

                width: visitors.rowWidth
                visitor: modelData
                isOpen: visitors.openRows.includes(index)
                onToggled: visitors.openRows = isOpen ? visitors.openRows.filter(row => row !== index)
                                                      : [...visitors.openRows, index]
            }
        }
        EmptyStateView {
            anchors.fill: parent
            visible: tabs.currentIndex === 1 && visitors.count === 0
            iconName: "person_off"
            title: "今日暂无访问记录"
        }
    }
}
