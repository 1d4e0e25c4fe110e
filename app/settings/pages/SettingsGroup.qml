import QtQuick
import Kivora.Ui

/// A titled part of a page that is no list of rows.
Column {
    id: group

    required property string title

    topPadding: 22
    spacing: 12

    AccentLabel {
        width: group.width
        label: group.title
    }
}
