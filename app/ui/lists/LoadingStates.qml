import QtQuick
import Kivora.Core
import Kivora.Ui

/// What a page shows in place of what it loads: that this is on its way, or why it could not be had. It lies
/// where the content will be, which the page shows once `isThere`:
///
///     LoadingStates { anchors.fill: parent; loading: page.loading; onRetried: page.load() }
Loader {
    id: root

    required property Loading loading
    property string errorIcon: "error_outline"
    property string errorTitle: AppStrings.textBeside(loading.errorText, "加载失败", "Could not load")
    property string retryLabel: AppStrings.textBeside(loading.errorText, "重试", "Try again")
    /// Also stands in place of what is there already, while it is loaded anew.
    property bool coversOld: false
    /// For screen readers.
    property string loadingText: AppStrings.text("加载中", "Loading")
    property Component loadingView: Item {
        LoadingSpinner {
            anchors.centerIn: parent
            label: root.loadingText
        }
    }

    signal retried

    /// What is shown is old. Pages that say so in another way bring their own.
    function tellFailure(errorText: string): void { Notices.showErrorToast(errorText) }

    active: !loading.isThere || coversOld && loading.isLoading
    sourceComponent: loading.isLoading ? loadingView : errorView

    Connections {
        target: root.loading

        function onRefreshFailed(errorText: string): void {
            if (root.visible)
                root.tellFailure(errorText)
        }
    }
    Component {
        id: errorView

        LoadErrorView {
            iconName: root.errorIcon
            errorTitle: root.errorTitle
            errorText: root.loading.errorText
            retryLabel: root.retryLabel
            onRetried: root.retried()
        }
    }
}
