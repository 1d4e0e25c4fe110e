import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// The votes for each option of a survey.
Column {
    id: list

    /// As surveyVotes gives them.
    required property var votes

    spacing: 12

    Repeater {
        model: list.votes

        Column {
            id: option

            required property var modelData

            width: list.width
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
}
