import QtQuick
import Kivora.Ui

/// What an entry of a menu shows.
Item {
    id: row

    required property string label
    property string iconName
    property bool isDestructive: false
    property bool isChecked: false

    // Not that of the text, which changes a little once the text has its width.
    implicitWidth: text.x + Math.ceil(metrics.advanceWidth) + 1 + (isChecked ? 26 : 0)
    implicitHeight: Math.max(20, text.implicitHeight)

    TextMetrics {
        id: metrics
        text: row.label
        font: text.font
    }
    Icon {
        anchors.verticalCenter: parent.verticalCenter
        visible: row.iconName !== ""
        name: row.iconName
        size: 20
        color: row.isDestructive ? Theme.error : Theme.onSurfaceVariant
    }
    AppText {
        id: text

        anchors.verticalCenter: parent.verticalCenter
        x: row.iconName !== "" ? 32 : 0
        width: row.width - x - (row.isChecked ? 26 : 0)
        text: row.label
        wrapMode: Text.Wrap
        maximumLineCount: 2
        font: Theme.labelLarge
        color: row.isDestructive ? Theme.error : Theme.onSurface
        Accessible.ignored: true
    }
    Icon {
        anchors.verticalCenter: parent.verticalCenter
        anchors.right: parent.right
        visible: row.isChecked
        name: "check"
        size: 18
        color: Theme.primary
    }
}
