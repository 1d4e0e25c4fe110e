import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// One line of figures with what it is about.
RowLayout {
    id: tile

    required property string title
    property string subtitle
    property string value

    height: implicitHeight + 16
    spacing: 12

    ColumnLayout {
        spacing: 4

        AppText {
            Layout.fillWidth: true
            text: tile.title
            font.pixelSize: 14
            font.weight: Font.DemiBold
        }
        AppText {
            Layout.fillWidth: true
            visible: text !== ""
            text: tile.subtitle
            font.pixelSize: 12
            color: Theme.onSurfaceVariant
            wrapMode: Text.Wrap
            maximumLineCount: 2
        }
    }
    AppText {
        visible: text !== ""
        text: tile.value
        font.pixelSize: 14
        font.weight: Font.Bold
        color: Theme.primary
    }
}
