import QtQuick
import Kivora.AdminFigures
import Kivora.Core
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
            onClicked: view.figures.load()
        }
    ]

    Item {
        id: place

        anchors.fill: parent
        visible: !states.active
    }
    LoadingStates {
        id: states

        function tellFailure(errorText: string): void { Notices.showSnackBar(errorText) }

        anchors.fill: parent
        loading: view.figures.loading
        coversOld: true
        onRetried: view.figures.load()
    }
    RefreshArea {
        anchors.fill: parent
        enabled: !view.figures.loading.isLoading
        flickable: view.scroller
        hasButton: false
        onRefreshed: view.figures.load()
    }
}
