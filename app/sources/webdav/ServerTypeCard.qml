import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// One kind of server to choose.
PressableCard {
    id: card

    required property string iconName
    required property string title
    required property string subtitle
    property bool isChosen: false

    Layout.fillWidth: true
    Layout.fillHeight: true
    Layout.preferredWidth: 1
    padding: 14
    radius: 18
    color: isChosen ? Theme.secondaryContainer : Tones.card
    foreground: isChosen ? Theme.onSecondaryContainer : Theme.onSurface
    accessibleName: title
    Accessible.role: Accessible.RadioButton
    Accessible.description: subtitle
    Accessible.checkable: true
    Accessible.checked: isChosen

    ColumnLayout {
        spacing: 4

        RowLayout {
            Icon {
                name: card.iconName
                color: card.foreground
            }
            Item { Layout.fillWidth: true }
            Icon {
                opacity: card.isChosen ? 1 : 0
                name: "check_circle"
                size: 20
                color: Theme.primary
            }
        }
        AppText {
            Layout.fillWidth: true
            text: card.title
            color: card.foreground
            font.pixelSize: 15
            font.weight: card.isChosen ? Font.Bold : Font.Medium
        }
        AppText {
            Layout.fillWidth: true
            text: card.subtitle
            color: card.foreground
            opacity: 0.75
            font: Theme.bodySmall
            wrapMode: Text.Wrap
        }
    }
}
