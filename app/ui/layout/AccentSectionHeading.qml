import QtQuick
import Kivora.Ui

/// The heading of a page's part, with a line that explains it.
Column {
    id: heading

    required property string title
    property string subtitle

    spacing: 8

    AccentLabel {
        width: heading.width
        label: heading.title
    }
    AppText {
        width: heading.width
        visible: text !== ""
        text: heading.subtitle
        wrapMode: Text.Wrap
        font: Theme.bodySmall
        color: Theme.onSurfaceVariant
    }
}
