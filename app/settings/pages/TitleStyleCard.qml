import QtQuick
import QtQuick.Layouts
import Kivora.Settings
import Kivora.Ui

/// One drawing of the product name to choose.
PressableCard {
    id: card

    required property int style
    required property string description
    readonly property bool isCurrent: HomeAppearance.homeWordmarkStyle === style

    focus: isCurrent
    Accessible.role: Accessible.RadioButton
    Accessible.checkable: true
    Accessible.checked: isCurrent
    Accessible.description: description
    onClicked: HomeAppearance.homeWordmarkStyle = style

    RowLayout {
        spacing: 16

        ColumnLayout {
            Layout.fillWidth: true
            spacing: 4

            HomeWordmark {
                Layout.bottomMargin: 8
                style: card.style
                size: 22
                isAnimated: false
                Accessible.ignored: true
            }
            AppText {
                text: card.text
                font: Theme.titleSmall
            }
            AppText {
                Layout.fillWidth: true
                text: card.description
                color: Theme.onSurfaceVariant
                font: Theme.bodySmall
                wrapMode: Text.Wrap
            }
        }
        Icon {
            name: card.isCurrent ? "check_circle" : "radio_button_unchecked"
            color: card.isCurrent ? Theme.primary : Theme.outline
        }
    }

    data: Rectangle {
        anchors.fill: parent
        radius: card.radius
        color: "transparent"
        border { width: 2; color: Theme.primary }
        opacity: card.isCurrent ? 1 : 0
        Behavior on opacity { NumberAnimation { duration: Theme.durationMedium } }
    }
}
