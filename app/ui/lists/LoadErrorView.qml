import QtQuick
import Kivora.Ui

/// Why something could not be loaded, and a way to try again. PagedStates and LoadingStates bring it along.
EmptyStateView {
    id: view

    required property string errorTitle
    required property string errorText
    required property string retryLabel
    /// "加载失败 (500)" need not be said twice.
    readonly property bool isWholeTitle: errorText.startsWith(errorTitle)

    signal retried

    title: isWholeTitle ? errorText : errorTitle
    message: isWholeTitle ? "" : errorText

    TonalButton {
        focus: true
        iconName: "refresh"
        text: view.retryLabel
        onClicked: view.retried()
    }
}
