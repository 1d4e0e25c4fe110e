import QtQuick
import Kivora.Ui

/// Stands in place of a page's app bar while things are being chosen; see Selection. Its children are the
/// buttons for what can be done with them.
Rectangle {
    id: bar

    required property Selection selection
    /// The keys of all rows; without them there is no "select all".
    property var all: []
    property string title: `已选择 ${selection.count} 项`
    property string allText: "全选"
    property string closeText: "退出选择"
    readonly property bool hasAll: all.length > 0 && selection.count >= all.length
    default property alias actions: row.data

    implicitHeight: 56
    width: parent?.width ?? 0
    visible: selection.isActive
    color: Theme.surfaceContainerHigh
    Accessible.role: Accessible.ToolBar
    Accessible.name: label.text

    IconButton {
        id: closeButton

        anchors { left: parent.left; leftMargin: 8; verticalCenter: parent.verticalCenter }
        iconName: "close"
        text: bar.closeText
        onClicked: bar.selection.end()
    }
    AppText {
        id: label

        anchors {
            left: closeButton.right; leftMargin: 4
            right: allButton.left; rightMargin: 8
            verticalCenter: parent.verticalCenter
        }
        text: bar.title
        font: Theme.titleMedium
    }
    TextButton {
        id: allButton

        anchors { right: row.left; verticalCenter: parent.verticalCenter }
        visible: bar.all.length > 0
        width: visible ? implicitWidth : 0
        text: bar.hasAll ? "取消全选" : bar.allText
        onClicked: bar.selection.choose(bar.hasAll ? [] : bar.all)
    }
    Row {
        id: row

        anchors { right: parent.right; rightMargin: 8; verticalCenter: parent.verticalCenter }
        enabled: bar.selection.count > 0
    }
}
