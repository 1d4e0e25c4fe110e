import QtQuick
import Kivora.Couple
import Kivora.Ui

/// Who has checked in today, and who has done so most often.
AppPage {
    id: view

    title: "签到排行榜"
    scroller: choice.selected === 0 ? todayList : allTimeList

    CheckInRankingPage { id: page }

    SegmentedChoiceBar {
        id: choice

        anchors.horizontalCenter: parent.horizontalCenter
        y: 8
        width: Math.min(parent.width, Columns.lists) - 32
        options: [0, 1]
        labelOf: board => board === 0 ? "今日榜" : "总榜"
        selected: 0
        onChosen: board => selected = board
    }
    CheckInBoardView {
        id: todayList

        anchors { fill: parent; topMargin: choice.y + choice.height + 12 }
        visible: choice.selected === 0
        board: page.today
        title: "今日榜"
        emptyTitle: "今日暂无排行数据"
    }
    CheckInBoardView {
        id: allTimeList

        anchors.fill: todayList
        visible: choice.selected === 1
        board: page.allTime
        title: "累计榜"
        emptyTitle: "暂无排行榜数据"
    }
}
