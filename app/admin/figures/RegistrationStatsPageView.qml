import QtQuick
import QtQuick.Layouts
import Kivora.AdminFigures
import Kivora.Ui

/// How many people registered, and who.
FiguresFrame {
    id: view

    title: "用户注册统计"
    figures: page
    scroller: [overview, days, users][tabs.currentIndex]

    RegistrationStatsPage { id: page }

    component Rows: AppListView {
        anchors.fill: parent
        sideMargin: 16
        spacing: 8
        topMargin: 16
        bottomMargin: 24
    }

    AppTabBar {
        id: tabs

        anchors.horizontalCenter: parent.horizontalCenter
        width: Math.min(parent.width, Columns.lists)

        AppTabButton { text: "概览" }
        AppTabButton { text: "每日注册" }
        AppTabButton { text: "最近注册" }
    }
    Item {
        anchors { top: tabs.bottom; bottom: parent.bottom }
        width: parent.width
        clip: true

        ScrollingBody {
            id: overview

            visible: tabs.currentIndex === 0
            topMargin: 8
            sideMargin: 16
            spacing: 12

            FigureTile {
                width: parent.width
                iconName: "today"
                label: "今日注册"
                value: page.registeredToday
                isEmphasised: true
            }
            RowLayout {
                width: parent.width
                spacing: 12

                FigureTile {
                    Layout.fillWidth: true
                    Layout.preferredWidth: 1
                    iconName: "people"
                    label: "总用户数"
                    value: page.allUsers
                }
                FigureTile {
                    Layout.fillWidth: true
                    Layout.preferredWidth: 1
                    iconName: "person_add_alt"
                    label: "区间新增"
                    value: page.newUsers
                }
            }
            FigureTile {
                width: parent.width
                iconName: "local_fire_department"
                label: "活跃用户"
                value: page.activeUsers
            }
            RowLayout {
                width: parent.width
                height: implicitHeight + 8
                spacing: 8

                Icon { name: "date_range"; size: 16 }
                AppText {
                    Layout.fillWidth: true
                    text: page.rangeText
                    color: Theme.onSurfaceVariant
                }
            }
        }
        Rows {
            id: days

            visible: tabs.currentIndex === 1 && count > 0
            model: page.days
            header: Item {
                width: days.rowWidth
                height: heading.height + 8

                AccentLabel {
                    id: heading

                    width: parent.width
                    label: "每日注册明细"
                }
            }
            delegate: DayShareCard {
                required property var modelData

                width: days.rowWidth
                label: modelData.label
                amount: modelData.amount
                share: modelData.share
            }
        }
        EmptyStateView {
            anchors.fill: parent
            visible: tabs.currentIndex === 1 && days.count === 0
            iconName: "bar_chart"
            title: "所选时间范围内暂无注册数据"
        }
        Rows {
            id: users

            visible: tabs.currentIndex === 2 && count > 0
            model: page.recentUsers
            delegate: SurfaceCard {
                id: user

                required property var modelData

                width: users.rowWidth
                radius: 24

                ColumnLayout {
                    spacing: 4

                    AppText {
                        Layout.fillWidth: true
                        Layout.bottomMargin: 4
                        text: user.modelData.name
                        font.pixelSize: 14
                        font.weight: Font.Bold
                    }
                    AppText {
                        Layout.fillWidth: true
                        text: "邮箱: " + user.modelData.email
                        wrapMode: Text.Wrap
                    }
                    AppText {
                        Layout.fillWidth: true
                        text: "注册时间: " + user.modelData.createdAt
                        font.pixelSize: 12
                        color: Theme.onSurfaceVariant
                    }
                }
            }
        }
        EmptyStateView {
            anchors.fill: parent
            visible: tabs.currentIndex === 2 && users.count === 0
            iconName: "people"
            title: "所选时间范围内暂无注册用户"
        }
    }
}
