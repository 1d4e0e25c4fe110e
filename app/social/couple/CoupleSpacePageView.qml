import QtQuick
import Kivora.Couple
import Kivora.Ui

/// The place of two people who belong together.
AppPage {
    id: view

    title: "情侣空间"

    CoupleSpacePage { id: space }
    CoupleRequests { id: bindRequests; page: space }
    CoupleRequests { id: restoreRequests; page: space; isRestoring: true }

    ScrollingBody {
        id: body

        sideMargin: 16
        maximumWidth: space.stage === CoupleSpacePage.Separated ? 552 : Columns.forms
        opacity: space.stage > CoupleSpacePage.Failed ? 1 : 0
        visible: opacity > 0
        Behavior on opacity {
            NumberAnimation {
                duration: Motion.duration(800)
                easing: Theme.curveInOut
            }
        }

        Loader {
            width: parent.width
            sourceComponent: space.stage === CoupleSpacePage.Bound ? together
                           : space.stage === CoupleSpacePage.Separated ? separated
                           : space.stage === CoupleSpacePage.Single ? alone : null
        }
    }
    LoadingSpinner {
        anchors.centerIn: parent
        visible: space.stage === CoupleSpacePage.Loading
        label: "正在加载情侣空间"
    }
    Loader {
        anchors.fill: parent
        active: space.stage === CoupleSpacePage.Failed
        sourceComponent: EmptyStateView {
            readonly property bool isWholeTitle: space.errorText.startsWith("加载失败")

            iconName: "error_outline"
            title: isWholeTitle ? space.errorText : "加载失败"
            message: isWholeTitle ? "" : space.errorText

            TonalButton {
                focus: true
                iconName: "refresh"
                text: "重试"
                onClicked: space.reload()
            }
        }
    }

    Component {
        id: alone
        NoPartnerView { page: space; requests: bindRequests }
    }
    Component {
        id: together
        CoupleView { page: space }
    }
    Component {
        id: separated
        SeparatedView { page: space; bindings: bindRequests; restorings: restoreRequests }
    }
}
