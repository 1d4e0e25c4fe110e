import QtQuick
import Kivora.Ui

/// Draws an OperationDialog.
AppDialog {
    id: dialog

    required property OperationState operation

    preferredWidth: 320
    title: operation.title
    Accessible.name: operation.text
    Component.onCompleted: route.holdsBack = true
    Connections {
        target: dialog.route
        function onBackRequested() { dialog.operation.cancelRequested() }
    }
    actions: TextButton {
        visible: dialog.operation.canCancel
        text: AppStrings.text("取消", "Cancel")
        onClicked: dialog.operation.cancelRequested()
    }

    Row {
        width: parent.width
        spacing: 20

        ProgressRing {
            id: ring
            anchors.verticalCenter: parent.verticalCenter
            value: dialog.operation.progress
        }
        Column {
            anchors.verticalCenter: parent.verticalCenter
            width: parent.width - ring.width - parent.spacing
            spacing: 4

            AppText {
                width: parent.width
                text: dialog.operation.text
                font: Theme.bodyLarge
                wrapMode: Text.Wrap
            }
            AppText {
                width: parent.width
                visible: text
                text: dialog.operation.hint
                color: Theme.onSurfaceVariant
                font: Theme.bodySmall
                wrapMode: Text.Wrap
            }
        }
    }
}
