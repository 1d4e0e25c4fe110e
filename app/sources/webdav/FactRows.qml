import QtQuick
import Kivora.Ui

/// What is known of a file, one below the other; each fact has a "label" and a "value".
Column {
    id: rows

    required property var facts

    spacing: 8

    Repeater {
        model: rows.facts

        Row {
            id: row

            required property var modelData

            width: rows.width

            AppText {
                width: 100
                text: row.modelData.label
                color: Theme.onSurfaceVariant
            }
            AppText {
                width: row.width - 100
                text: row.modelData.value
                wrapMode: Text.Wrap
            }
        }
    }
}
