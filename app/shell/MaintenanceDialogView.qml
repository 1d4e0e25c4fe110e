import QtQuick
import Kivora.Ui

/// The service is being worked on: there is nothing to do but to come back later.
AppDialog {
    id: dialog

    required property string message

    title: AppStrings.text("系统维护", "System Maintenance")
    Component.onCompleted: route.holdsBack = true
    actions: TextButton {
        text: AppStrings.text("退出", "Exit")
        onClicked: DesktopWindow.close()
    }

    AppText {
        width: parent.width
        text: dialog.message
        wrapMode: Text.Wrap
        color: Theme.onSurfaceVariant
    }
}
