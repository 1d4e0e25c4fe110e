import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// The title of a part of a card.
RowLayout {
    id: heading

    required property string iconName
    required property string title
    property int size: 14

    spacing: 8

    Icon { name: heading.iconName; size: 20; color: Theme.primary }
    AppText {
        Layout.fillWidth: true
        text: heading.title
        wrapMode: Text.Wrap
        font.pixelSize: heading.size
        font.weight: Font.DemiBold
        Accessible.role: Accessible.Heading
    }
}
