import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// Who wants to go, why, and what has been decided.
SurfaceCard {
    id: card

    /// A DeletionRequest.
    required property var request
    readonly property bool isPending: request.state === 0
    readonly property var look: [
        { icon: "hourglass_empty", label: "待处理", color: Tones.chip, textColor: Theme.onSurfaceVariant },
        { icon: "check_circle", label: "已通过", color: Theme.primaryContainer, textColor: Theme.onPrimaryContainer },
        { icon: "cancel", label: "已拒绝", color: Theme.errorContainer, textColor: Theme.onErrorContainer },
        { icon: "help", label: "未知", color: Tones.chip, textColor: Theme.onSurfaceVariant }
    ][request.state]

    signal approved
    signal rejected

    component Fact: RowLayout {
        id: fact

        required property string iconName
        required property string label
        required property string text

        spacing: 8

        Icon {
            Layout.alignment: Qt.AlignTop
            name: fact.iconName
            size: 18
            color: Theme.onSurfaceVariant
        }
        ColumnLayout {
            spacing: 2

            AppText {
                text: fact.label
                color: Theme.onSurfaceVariant
                font: Theme.labelMedium
            }
            AppText {
                Layout.fillWidth: true
                text: fact.text
                wrapMode: Text.Wrap
            }
        }
    }

    radius: 16
    padding: 0

    ColumnLayout {
        spacing: 0

        Rectangle {
            Layout.fillWidth: true
            implicitHeight: header.implicitHeight + 24
            color: Theme.surfaceContainerHigh

            RowLayout {
                id: header

                anchors { left: parent.left; right: parent.right; margins: 16; verticalCenter: parent.verticalCenter }
                spacing: 12

                Avatar { name: card.request.username }
                ColumnLayout {
                    spacing: 2

                    AppText {
                        Layout.fillWidth: true
                        text: card.request.username
                        font: Theme.titleMedium
                    }
                    AppText {
                        Layout.fillWidth: true
                        visible: text !== ""
                        text: card.request.email
                        color: Theme.onSurfaceVariant
                        font: Theme.bodySmall
                    }
                }
                Rectangle {
                    implicitWidth: state.implicitWidth + 20
                    implicitHeight: 28
                    radius: 14
                    color: card.look.color

                    IconLabel {
                        id: state

                        anchors.centerIn: parent
                        iconName: card.look.icon
                        iconSize: 16
                        spacing: 4
                        text: card.look.label
                        font: Theme.labelMedium
                        color: card.look.textColor
                    }
                }
            }
        }
        ColumnLayout {
            Layout.margins: 16
            spacing: 12

            Fact {
                iconName: "comment"
                label: "注销原因"
                text: card.request.reason
            }
            Flow {
                Layout.fillWidth: true
                spacing: 24

                Fact {
                    visible: text !== ""
                    iconName: "schedule"
                    label: "申请时间"
                    text: card.request.requestTime
                }
                Fact {
                    visible: text !== ""
                    iconName: "update"
                    label: "处理时间"
                    text: card.request.processedTime
                }
            }
            RowLayout {
                Layout.alignment: Qt.AlignRight
                visible: card.isPending
                spacing: 8

                TextButton {
                    iconName: "close"
                    text: "拒绝"
                    isDestructive: true
                    onClicked: card.rejected()
                }
                FilledButton {
                    iconName: "check"
                    text: "通过"
                    onClicked: card.approved()
                }
            }
        }
    }
}
