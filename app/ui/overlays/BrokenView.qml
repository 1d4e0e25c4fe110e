import QtQuick
import Kivora.Core
import Kivora.Ui

/// Stands in for a view that could not be loaded, so that the person can read why and go back.
AppDialog {
    id: dialog

    property string reason

    title: AppStrings.text("无法打开这个页面", "This page cannot be opened")
    icon: "error"
    onAccepted: route.close()
    actions: TextButton {
        text: AppStrings.text("关闭", "Close")
        onClicked: dialog.accepted()
    }

    AppText {
        width: parent.width
        text: dialog.reason
        wrapMode: Text.Wrap
        color: Theme.onSurfaceVariant
    }
}
