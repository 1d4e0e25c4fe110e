import QtQuick
import Kivora.AdminSurveys
import Kivora.Ui

/// All surveys of the service, and what administrators do with them.
AppPage {
    title: "调查管理"

    SurveyAdminPage { id: page }

    PagedListView {
        id: list

        anchors.fill: parent
        sideMargin: 16
        topMargin: 8
        // The button that floats there covers no card.
        bottomMargin: 96
        spacing: 12
        pages: page.surveys
        emptyView: EmptyStateView {
            iconName: "poll"
            title: "暂无调查问题"
            message: "创建一个调查，收集用户反馈"

            FilledButton {
                iconName: "add"
                text: "添加调查"
                onClicked: page.add()
            }
        }
        delegate: SurveyCard {
            required property listedSurvey item

            width: list.rowWidth
            survey: item
            isBusy: page.busyIds.includes(item.id)
            onToggled: page.toggle(item)
            onAnswersWanted: page.showAnswers(item)
            onEdited: page.edit(item)
            onRemoved: page.remove(item)
        }
    }
    IconButton {
        anchors { right: parent.right; bottom: parent.bottom; margins: 20 }
        kind: IconButton.Filled
        size: 56
        iconName: "add"
        text: "添加调查"
        onClicked: page.add()
    }
}
