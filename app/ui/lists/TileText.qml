import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// The title of a row with the line below it.
ColumnLayout {
    id: texts

    required property string title
    property string subtitle
    property real titleSize: 14
    property int titleWeight: Font.DemiBold
    property color titleColor: Theme.onSurface
    property real subtitleSize: 12
    property color subtitleColor: Theme.onSurfaceVariant
    property int subtitleLines: 1000

    Layout.fillWidth: true
    spacing: 2

    AppText {
        Layout.fillWidth: true
        text: texts.title
        wrapMode: Text.Wrap
        color: texts.titleColor
        font.pixelSize: texts.titleSize
        font.weight: texts.titleWeight
        Accessible.ignored: true
    }
    AppText {
        Layout.fillWidth: true
        visible: text !== ""
        text: texts.subtitle
        wrapMode: Text.Wrap
        color: texts.subtitleColor
        font.pixelSize: texts.subtitleSize
        maximumLineCount: texts.subtitleLines
        Accessible.ignored: true
    }
}
