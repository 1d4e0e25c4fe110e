import QtQuick
import Kivora.Ui

/// A name and its value in RoomInfoCard.
Item {
    id: row

    required property string label
    required property string value

    width: parent?.width ?? 0
    implicitHeight: valueText.height

    AppText {
        width: 60
        text: row.label
        font: Theme.bodySmall
        color: Theme.onSurfaceVariant
        lineHeight: 20
        lineHeightMode: Text.FixedHeight
    }
    AppText {
        id: valueText

        x: 66
        width: parent.width - x
        text: row.value
        font: Theme.bodySmall
        lineHeight: 20
        lineHeightMode: Text.FixedHeight
        wrapMode: Text.Wrap
    }
}
