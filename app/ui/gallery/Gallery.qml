import QtQuick
import QtQuick.Templates as T
import QtQuick.Window
import Kivora.Settings
import Kivora.Ui

/// Every piece of the kit in every state, with switches for all that changes its look.
Window {
    id: root

    required property list<string> sections
    property bool isNarrow: false

    width: 1280
    height: 820
    visible: true
    title: "Kivora gallery"
    color: Theme.surface

    Flow {
        id: switches
        anchors { left: parent.left; right: parent.right; top: parent.top; margins: 16 }
        spacing: 8

        FilterChip {
            text: "Dark"
            checked: ThemeProvider.isDark
            onClicked: ThemeProvider.toggleDarkLight()
        }
        FilterChip {
            text: "Pure black"
            checked: ThemeProvider.useBlackBackground
            onClicked: ThemeProvider.setUseBlackBackground(checked)
        }
        FilterChip {
            text: "中文"
            checked: LocaleNotifier.isChinese
            onClicked: LocaleNotifier.setLocale(checked ? "zh_CN" : "en_US")
        }
        FilterChip {
            text: "Narrow"
            checked: root.isNarrow
            onClicked: root.isNarrow = checked
        }
        FilterChip {
            text: "Less motion"
            checked: Theme.isMotionReduced
            onClicked: Theme.isMotionReduced = checked
        }
        Repeater {
            model: ["#4CAF50", "#2196F3", "#E91E63", "#FF9800", "#9C27B0", "#607D8B"]
            Rectangle {
                id: seed
                required property color modelData
                width: 32
                height: 32
                radius: 16
                color: modelData
                TapHandler { onTapped: ThemeProvider.setPrimaryColor(seed.modelData) }
            }
        }
    }
    Divider {
        id: line
        anchors { left: parent.left; right: parent.right; top: switches.bottom; topMargin: 16 }
    }
    Flickable {
        anchors { top: line.bottom; bottom: parent.bottom; horizontalCenter: parent.horizontalCenter }
        width: root.isNarrow ? Math.min(420, root.width) : root.width
        contentHeight: column.height + 64
        clip: true
        T.ScrollBar.vertical: AppScrollBar {}

        Column {
            id: column
            x: parent.width < 600 ? 16 : 32
            y: 32
            width: parent.width - 2 * x
            spacing: 48

            Repeater {
                model: root.sections
                Loader {
                    required property string modelData
                    width: column.width
                    source: "qrc:/qt/qml/Kivora/Gallery/" + modelData + "Section.qml"
                }
            }
        }
    }
}
