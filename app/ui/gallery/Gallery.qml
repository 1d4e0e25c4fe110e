import QtQuick
import QtQuick.Templates as T
import Kivora.Core
import Kivora.Settings
import Kivora.Ui

/// Every piece of the kit in every state, with switches for all that changes its look.
AppWindow {
    id: gallery

    required property list<string> sections
    property bool isNarrow: false

    title: "Kivora gallery"
    root: Item {
        Flow {
            id: switches
            anchors { left: parent.left; right: parent.right; top: parent.top; margins: 16; topMargin: DesktopWindow.topInset + 16 }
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
                checked: gallery.isNarrow
                onClicked: gallery.isNarrow = checked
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
            width: gallery.isNarrow ? Math.min(420, gallery.width) : gallery.width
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
                    model: gallery.sections
                    Loader {
                        required property string modelData
                        width: column.width
                        source: "qrc:/qt/qml/Kivora/Gallery/" + modelData + "Section.qml"
                    }
                }
            }
        }
    }
}
