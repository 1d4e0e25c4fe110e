import QtQuick
import Kivora.AdminFigures
import Kivora.Ui

/// The frame of a page of figures: it loads them anew, lets a person choose the days, and says why there is
/// nothing to see.
///
///     FiguresFrame { figures: page; scroller: body; VisitStatsPage { id: page } ScrollingBody { id: body } }
AppPage {
    id: view

    required property FiguresPage figures
    property bool hasDates: true
    default property alias body: place.data

    actions: [
        IconButton {
            visible: view.hasDates
            iconName: "date_range"
            text: "选择日期范围"
            onClicked: view.figures.pickDateRange()
        },
        IconButton {
            iconName: "refresh"
            text: "刷新"
            onClicked: view.figures.refresh()
        }
    ]

    Item {
        id: place

        anchors.fill: parent
        visible: !view.figures.isLoading && view.figures.errorText === ""
    }
    LoadingSpinner {
        anchors.centerIn: parent
        visible: view.figures.isLoading
        size: 44
    }
    EmptyStateView {
        anchors.fill: parent
        visible: !view.figures.isLoading && view.figures.errorText !== ""
        iconName: "error_outline"
        title: "加载失败"
        message: view.figures.errorText

        TonalButton {
            iconName: "refresh"
            text: "重试"
            onClicked: view.figures.refresh()
        }
    }
    RefreshArea {
        anchors.fill: parent
        enabled: !view.figures.isLoading
        flickable: view.scroller
        hasButton: false
        onRefreshed: view.figures.refresh()
    }
}
