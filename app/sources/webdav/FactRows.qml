import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// What is known of a file, one below the other; each fact has a "label" and a "value".
ColumnLayout {
    id: rows

    required property var facts

    spacing: 8

    Repeater {
        model: rows.facts

        RowLayout {
            id: row

            required property var modelData

            spacing: 0

            AppText {
                Layout.preferredWidth: 100
                text: row.modelData.label
                color: Theme.onSurfaceVariant
            }
            AppText {
                Layout.fillWidth: true
                text: row.modelData.value
                wrapMode: Text.Wrap
            }
        }
    }
}
