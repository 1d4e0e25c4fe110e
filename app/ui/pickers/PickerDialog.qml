import QtQuick
import Kivora.Ui

/// What the pickers share: the help text, the choice written large, and the buttons.
AppDialog {
    id: dialog

    /// Given by who asks; else the picker's own.
    property string helpText
    property string defaultHelpText
    /// The choice as the person reads it; none for a picker that shows it itself.
    property string choice
    default property alias picker: area.data

    preferredWidth: 356
    actions: [
        TextButton {
            text: AppStrings.text("取消", "Cancel")
            onClicked: dialog.route.close()
        },
        TextButton {
            text: AppStrings.text("确定", "OK")
            enabled: dialog.canAccept
            onClicked: dialog.accepted()
        }
    ]
    content: Column {
        id: area

        width: parent.width
        spacing: 8

        AppText {
            text: dialog.helpText || dialog.defaultHelpText
            font: Theme.labelLarge
            color: Theme.onSurfaceVariant
        }
        AppText {
            width: parent.width
            visible: text
            text: dialog.choice
            font: Theme.headlineSmall
            elide: Text.ElideNone
            fontSizeMode: Text.HorizontalFit
            minimumPixelSize: 14
        }
    }
}
