import QtQuick
import QtQuick.Templates as T
import Kivora.Activities
import Kivora.Ui

/// A page that the service describes: an event, an offer.
AppPage {
    id: view

    required property string configKey
    property bool preview: false

    title: page.title

    ActivityPage {
        id: page

        configKey: view.configKey
        preview: view.preview
    }
    Flickable {
        id: scroller

        anchors.fill: parent
        visible: page.message === ""
        contentHeight: body.height
        T.ScrollBar.vertical: AppScrollBar {}

        ResponsiveBody {
            id: body

            width: scroller.width
            maximumWidth: Columns.forms
            sidePadding: 16
            topPadding: 12
            bottomPadding: 32

            DynamicUiBlockList {
                blocks: page.blocks
                onActed: action => page.run(action)
            }
        }
    }
    RefreshArea {
        anchors.fill: parent
        flickable: scroller
        isRefreshing: page.loading.isLoading && page.blocks.length > 0
        onRefreshed: page.load(true)
    }
    LoadingStates {
        anchors.fill: parent
        loading: page.loading
        errorIcon: "cloud_off"
        // The reason says it all.
        errorTitle: ""
        coversOld: page.blocks.length === 0
        onRetried: page.load(true)
    }
    EmptyStateView {
        anchors.fill: parent
        visible: !page.loading.isLoading && page.message !== ""
        iconName: page.messageIcon
        title: page.message

        TonalButton {
            visible: page.canRetry
            text: "重试"
            onClicked: page.load(true)
        }
    }
}
