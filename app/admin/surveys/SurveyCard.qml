import QtQuick
import QtQuick.Layouts
import Kivora.AdminSurveys
import Kivora.Ui

/// One survey: what it asks, whether it is being asked, and what else can be done with it.
SurfaceCard {
    id: card

    required property listedSurvey survey
    required property bool isBusy

    signal toggled
    signal answersWanted
    signal edited
    signal removed

    ColumnLayout {
        spacing: 8

        RowLayout {
            spacing: 12

            AppText {
                Layout.fillWidth: true
                text: card.survey.title
                font.pixelSize: 16
                font.weight: Font.Bold
                wrapMode: Text.Wrap
                maximumLineCount: 2
                Accessible.role: Accessible.Heading
            }
            ProgressRing {
                visible: card.isBusy
                size: 20
            }
            AppSwitch {
                checked: card.survey.isActive
                Accessible.name: card.survey.title
                onToggled: card.toggled()
            }
        }
        AppText {
            Layout.fillWidth: true
            text: card.survey.question
            color: Theme.onSurfaceVariant
            wrapMode: Text.Wrap
            maximumLineCount: 2
        }
        Flow {
            Layout.fillWidth: true
            spacing: 8

            Repeater {
                model: card.survey.tags

                PillBadge {
                    required property string modelData

                    text: modelData
                    color: Theme.secondaryContainer
                    textColor: Theme.onSecondaryContainer
                }
            }
        }
        RowLayout {
            spacing: 6

            Icon {
                name: "schedule"
                size: 16
                color: Theme.onSurfaceVariant
            }
            AppText {
                Layout.fillWidth: true
                text: "创建于 " + card.survey.createdAt
                font: Theme.bodySmall
                color: Theme.onSurfaceVariant
            }
            MenuButton {
                text: "更多操作"
                popup: AppMenu {
                    MenuOptionItem {
                        iconName: "visibility"
                        text: "查看回答"
                        onTriggered: card.answersWanted()
                    }
                    MenuOptionItem {
                        iconName: "edit"
                        text: "编辑"
                        onTriggered: card.edited()
                    }
                    MenuOptionItem {
                        iconName: "delete"
                        text: "删除"
                        isDestructive: true
                        onTriggered: card.removed()
                    }
                }
            }
        }
    }
}
