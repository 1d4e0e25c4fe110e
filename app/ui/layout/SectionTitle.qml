import QtQuick
import Kivora.Ui

/// The title over a part of a page.
Column {
    id: section

    required property string title
    property string subtitle

    spacing: 4

    AppText {
        width: section.width
        text: section.title
        wrapMode: Text.Wrap
        font.pixelSize: 14
        font.weight: Font.DemiBold
        color: Theme.primary
        Accessible.role: Accessible.Heading
    }
    AppText {
        width: section.width
        visible: text !== ""
        text: section.subtitle
        wrapMode: Text.Wrap
        color: Theme.onSurfaceVariant
    }
}
