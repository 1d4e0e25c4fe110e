import QtQuick
import QtQuick.Layouts
import Kivora.Bangumi
import Kivora.Ui

/// A season as a week of titles.
AppPage {
    id: view

    readonly property real sideMargin: width >= 600 ? 24 : 16

    title: "番剧排期"
    scroller: grid.view
    actions: IconButton {
        iconName: "tune"
        text: "筛选与排序"
        Accessible.description: page.isFiltered ? "筛选已开启" : ""
        onClicked: page.chooseFilters()

        Rectangle {
            anchors { top: parent.top; right: parent.right; margins: 8 }
            visible: page.isFiltered
            width: 7
            height: 7
            radius: 3.5
            color: Theme.primary
            border.width: 1.5
            border.color: view.background
        }
    }

    BangumiSchedulePage { id: page }

    Column {
        id: head

        x: view.sideMargin
        width: view.width - 2 * view.sideMargin
        topPadding: 4
        bottomPadding: 12
        spacing: 12

        RowLayout {
            width: parent.width

            TonalButton {
                Layout.preferredHeight: 36
                radius: 18
                iconName: "expand_more"
                text: page.seasonTitle
                Accessible.description: "选择放送季度"
                onClicked: page.chooseSeason()
            }
            AppText {
                Layout.fillWidth: true
                visible: page.loading.isThere
                text: page.countText
                color: Theme.onSurfaceVariant
                horizontalAlignment: Text.AlignRight
            }
        }
        RowLayout {
            width: parent.width
            spacing: 6

            Repeater {
                id: week

                model: 7

                BangumiWeekdayChip {
                    required property int index

                    Layout.fillWidth: true
                    Layout.preferredWidth: 1
                    label: page.days[index].label
                    count: page.days[index].count
                    isSelected: page.selectedDay === index + 1
                    onClicked: {
                        page.selectedDay = index + 1
                        grid.view.positionViewAtBeginning()
                    }
                    Keys.onLeftPressed: week.itemAt(Math.max(0, index - 1)).forceActiveFocus(Qt.TabFocusReason)
                    Keys.onRightPressed: week.itemAt(Math.min(6, index + 1)).forceActiveFocus(Qt.TabFocusReason)
                }
            }
        }
        RowLayout {
            width: parent.width
            visible: page.staleText !== ""
            spacing: 8

            Icon {
                name: "history"
                size: 18
                color: Theme.onSurfaceVariant
            }
            AppText {
                Layout.fillWidth: true
                text: page.staleText
                font: Theme.bodySmall
                color: Theme.onSurfaceVariant
            }
            TextButton {
                text: "刷新"
                isBusy: page.loading.isLoading
                onClicked: page.loadCalendar(true)
            }
        }
        RowLayout {
            width: parent.width
            visible: page.isFuture
            spacing: 8

            Icon {
                Layout.alignment: Qt.AlignTop
                name: "info"
                isOutlined: true
                size: 18
                color: Theme.onSurfaceVariant
            }
            AppText {
                Layout.fillWidth: true
                text: "这一季的排期还在公开中。未开播的番剧先显示首播日，开播后自动补上集数和放送时间。"
                wrapMode: Text.Wrap
                font: Theme.bodySmall
                color: Theme.onSurfaceVariant
            }
        }
    }
    AppProgressBar {
        anchors { bottom: head.bottom; left: head.left; right: head.right }
        visible: page.loading.isLoading && page.loading.isThere
        height: 2
    }
    AdaptiveGrid {
        id: grid

        anchors { top: head.bottom; left: parent.left; right: parent.right; bottom: parent.bottom }
        maximumWidth: head.width
        visible: page.loading.isThere
        view.focus: true
        minimumTileWidth: 100
        tileAspectRatio: 0.5
        spacing: 10
        maximumColumns: 8
        model: page.items
        delegate: BangumiSubjectCard {
            required property int index

            width: GridView.view.tileWidth
            height: GridView.view.tileHeight
            onClicked: page.openDetail(index)
            onLongPressed: page.mark(index)
        }

        EmptyStateView {
            anchors.fill: parent
            visible: page.loading.isThere && grid.view.count === 0
            iconName: "calendar_month"
            title: "这一天还没有番剧"
            message: page.isFiltered ? "试试关掉筛选，或者换一天看看" : "换一天看看"
        }
        // The thin bar tells of the loading.
        RefreshArea {
            anchors.fill: parent
            flickable: grid.view
            onRefreshed: page.loadCalendar(true)
        }
    }
    LoadingStates {
        anchors.fill: grid
        loading: page.loading
        errorIcon: "cloud_off"
        loadingView: BangumiScheduleLoadingView {}
        onRetried: page.loadCalendar(true)
    }
}
