import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// How others have answered.
Column {
    id: view

    required property var results

    spacing: 12

    AppText {
        visible: view.results.options.length > 0
        text: view.results.total
        color: Theme.onSurfaceVariant
        font: Theme.bodySmall
    }
    Repeater {
        model: view.results.options

        Column {
            id: option

            required property var modelData

            width: view.width
            spacing: 6

            RowLayout {
                width: parent.width
                spacing: 12

                AppText {
                    Layout.fillWidth: true
                    text: option.modelData.label
                    wrapMode: Text.Wrap
                }
                AppText {
                    text: option.modelData.figures
                    color: Theme.onSurfaceVariant
                    font: Theme.bodySmall
                }
            }
            AppProgressBar {
                width: parent.width
                value: option.modelData.share
            }
        }
    }
    Column {
        visible: view.results.options.length === 0
        spacing: 4

        AppText {
            text: view.results.average
            color: Theme.primary
            font: Theme.titleLarge
        }
        AppText {
            text: view.results.ratings
            color: Theme.onSurfaceVariant
            font: Theme.bodySmall
        }
    }
}
