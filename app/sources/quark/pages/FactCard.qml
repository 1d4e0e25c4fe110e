import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// One thing that is known of the film, and the way to its panel.
PressableCard {
    id: card

    required property string iconName
    required property string title
    required property string value
    property bool isOpen: false

    Layout.fillWidth: true
    Layout.preferredWidth: 1
    padding: 12
    radius: 16
    color: isOpen ? Theme.secondaryContainer : Tones.card
    foreground: isOpen ? Theme.onSecondaryContainer : Theme.onSurface
    accessibleName: title + " " + value
    Accessible.checkable: true
    Accessible.checked: isOpen

    ColumnLayout {
        spacing: 2

        Icon {
            name: card.iconName
            isOutlined: true
            size: 20
            color: card.foreground
        }
        AppText {
            Layout.fillWidth: true
            text: card.title
            color: card.foreground
            opacity: 0.75
            font.pixelSize: 12
        }
        AppText {
            Layout.fillWidth: true
            text: card.value
            color: card.foreground
            font.pixelSize: 15
            font.weight: Font.Bold
        }
    }
}
