import QtQuick
import Kivora.Ui

/// One piece in one state, with the name of the state above it.
Column {
    id: root

    property string label
    default property alias piece: holder.data

    spacing: 6

    AppText {
        visible: text !== ""
        text: root.label
        font: Theme.bodySmall
        color: Theme.onSurfaceVariant
    }
    Row {
        id: holder
        spacing: 12
    }
}
