import QtQuick
import Kivora.Core
import Kivora.Ui

/// A page that makes something playable of a link.
PressableCard {
    id: tile

    /// A SourceOption.
    required property var option

    text: option.title
    radius: 20
    implicitHeight: 128
    Accessible.description: option.subtitle
    onClicked: Navigator.show(option.page, option.arguments)

    Column {
        spacing: 6

        Icon {
            name: tile.option.iconName
            color: Theme.primary
        }
        AppText {
            width: parent.width
            text: tile.option.title
            font: Theme.titleSmall
            Accessible.ignored: true
        }
        AppText {
            width: parent.width
            text: tile.option.subtitle
            color: Theme.onSurfaceVariant
            font: Theme.bodySmall
            wrapMode: Text.Wrap
            maximumLineCount: 2
            Accessible.ignored: true
        }
    }
}
