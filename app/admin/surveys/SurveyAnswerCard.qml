import QtQuick
import QtQuick.Layouts
import Kivora.AdminSurveys
import Kivora.Ui

/// What one user answered.
SurfaceCard {
    id: card

    required property surveyAnswerRecord answer

    ColumnLayout {
        spacing: 12

        RowLayout {
            spacing: 12

            Avatar { name: card.answer.username }
            ColumnLayout {
                Layout.fillWidth: true
                spacing: 0

                AppText {
                    Layout.fillWidth: true
                    text: card.answer.username
                    font.weight: Font.Bold
                }
                AppText {
                    Layout.fillWidth: true
                    text: card.answer.createdAt
                    font: Theme.bodySmall
                    color: Theme.onSurfaceVariant
                }
            }
            AppText {
                text: "#" + card.answer.number
                color: Theme.onSurfaceVariant
            }
        }
        SurfaceCard {
            Layout.fillWidth: true
            padding: 12
            radius: Theme.radiusMedium
            color: Tones.chip

            Column {
                spacing: 8

                Row {
                    visible: card.answer.rating > 0
                    spacing: 2

                    Repeater {
                        model: 5

                        Icon {
                            required property int index

                            name: "star"
                            isOutlined: index >= card.answer.rating
                            size: 20
                            color: isOutlined ? Theme.onSurfaceVariant : Theme.primary
                        }
                    }
                    AppText {
                        leftPadding: 6
                        text: card.answer.rating + " 分"
                    }
                }
                AppText {
                    width: parent.width
                    visible: text !== ""
                    text: card.answer.text
                    wrapMode: Text.Wrap
                }
            }
        }
    }
}
