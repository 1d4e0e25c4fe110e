import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T
import Kivora.Core
import Kivora.Me
import Kivora.Ui

/// The daily check-in, and the points that come of it.
AppPage {
    id: view

    title: "签到"
    actions: TextButton {
        anchors.verticalCenter: parent?.verticalCenter
        visible: Navigator.knows("CheckInRankingPage")
        iconName: "leaderboard"
        text: "排行榜"
        onClicked: Navigator.show("CheckInRankingPage")
    }

    CheckInPage {
        id: page
        onCheckedIn: pop.restart()
    }
    Flickable {
        id: scroller

        anchors.fill: parent
        visible: CheckIn.isLoaded
        contentHeight: body.height
        T.ScrollBar.vertical: AppScrollBar {}

        ResponsiveBody {
            id: body

            width: scroller.width
            maximumWidth: Columns.forms
            topPadding: 12
            bottomPadding: 32

            ColumnLayout {
                spacing: 16

                SurfaceCard {
                    Layout.fillWidth: true
                    padding: 28

                    ColumnLayout {
                        spacing: 8

                        Rectangle {
                            id: circle

                            Layout.alignment: Qt.AlignHCenter
                            implicitWidth: 72
                            implicitHeight: 72
                            radius: 36
                            color: CheckIn.isDone ? Theme.primary : Theme.primaryContainer

                            Icon {
                                anchors.centerIn: parent
                                name: CheckIn.isDone ? "check" : "event_available"
                                size: 36
                                color: CheckIn.isDone ? Theme.onPrimary : Theme.onPrimaryContainer
                            }
                            NumberAnimation on scale {
                                id: pop

                                running: false
                                from: 0
                                to: 1
                                duration: Motion.duration(600)
                                easing.type: Easing.OutBack
                            }
                        }
                        AppText {
                            Layout.alignment: Qt.AlignHCenter
                            Layout.topMargin: 8
                            text: CheckIn.isDone ? "今日已签到" : "今日未签到"
                            font: Theme.titleLarge
                        }
                        AppText {
                            Layout.alignment: Qt.AlignHCenter
                            text: `累计签到 ${CheckIn.totalCheckIns} 天`
                            color: Theme.onSurfaceVariant
                        }
                        FilledButton {
                            Layout.alignment: Qt.AlignHCenter
                            Layout.topMargin: 8
                            Layout.preferredWidth: 180
                            Layout.preferredHeight: 48
                            visible: !CheckIn.isDone
                            focus: true
                            text: "立即签到"
                            isBusy: CheckIn.isCheckingIn
                            onClicked: page.checkIn()
                        }
                    }
                }
                AccentLabel {
                    Layout.fillWidth: true
                    label: "我的积分"
                }
                SurfaceCard {
                    Layout.fillWidth: true

                    RowLayout {
                        spacing: 0

                        Repeater {
                            model: [{ label: "可用", points: CheckIn.availablePoints },
                                    { label: "总计", points: CheckIn.totalPoints },
                                    { label: "已用", points: CheckIn.usedPoints }]

                            RowLayout {
                                id: figure

                                required property int index
                                required property var modelData

                                Layout.fillWidth: true
                                Layout.preferredWidth: 100
                                spacing: 0

                                Divider {
                                    visible: figure.index > 0
                                    isVertical: true
                                }
                                ColumnLayout {
                                    Layout.fillWidth: true

                                    AppText {
                                        Layout.fillWidth: true
                                        horizontalAlignment: Text.AlignHCenter
                                        text: figure.modelData.points
                                        font: Theme.headlineSmall
                                    }
                                    AppText {
                                        Layout.fillWidth: true
                                        horizontalAlignment: Text.AlignHCenter
                                        text: figure.modelData.label
                                        color: Theme.onSurfaceVariant
                                    }
                                }
                            }
                        }
                    }
                }
                AccentLabel {
                    Layout.fillWidth: true
                    label: "记录"
                }
                SegmentedList {
                    Layout.fillWidth: true

                    ChevronTile {
                        iconName: "calendar_today"
                        title: "签到记录"
                        onClicked: Navigator.show("CheckInRecordsSheet",
                                                  { title: title, rows: CheckIn.recentCheckIns, emptyText: "暂无签到记录" })
                    }
                    ChevronTile {
                        iconName: "history"
                        title: "积分记录"
                        onClicked: Navigator.show("CheckInRecordsSheet",
                                                  { title: title, rows: CheckIn.transactions, emptyText: "暂无积分记录" })
                    }
                }
            }
        }
    }
    RefreshArea {
        anchors.fill: parent
        flickable: scroller
        isRefreshing: CheckIn.isLoading
        onRefreshed: page.refresh()
    }
    LoadingSpinner {
        anchors.centerIn: parent
        visible: !CheckIn.isLoaded && CheckIn.errorText === ""
    }
    EmptyStateView {
        anchors.fill: parent
        visible: !CheckIn.isLoaded && CheckIn.errorText !== ""
        iconName: "cloud_off"
        title: "加载失败"
        message: CheckIn.errorText

        TonalButton {
            text: "重试"
            isBusy: CheckIn.isLoading
            onClicked: page.refresh()
        }
    }
}
