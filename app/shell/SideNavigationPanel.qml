import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T
import Kivora.Core
import Kivora.Settings
import Kivora.Shell
import Kivora.Ui

/// The column at the side of a wide home page: the ways through it, and below them settings and appearance.
FocusScope {
    id: panel

    property color background: Theme.surface
    /// [{title, entries: [{index, destination}]}]
    required property var groups
    required property int selectedIndex
    required property string settingsLabel

    signal selected(int index)
    signal settingsRequested
    signal themeColorRequested
    signal themeToggled

    implicitWidth: 224

    Rectangle {
        anchors.fill: parent
        color: panel.background
    }
    Divider {
        anchors.right: parent.right
        height: parent.height
        isVertical: true
    }

    ColumnLayout {
        anchors { fill: parent; topMargin: DesktopWindow.topInset; rightMargin: 1 }
        spacing: 0

        RowLayout {
            Layout.fillWidth: true
            Layout.margins: 20
            Layout.topMargin: 16
            spacing: 12

            AppIcon { size: 32 }
            AppText {
                Layout.fillWidth: true
                text: "Kivora"
                font.pixelSize: 18
                font.weight: Font.Bold
                wrapMode: Text.Wrap
                maximumLineCount: 2
            }
        }

        ListView {
            id: list

            Layout.fillWidth: true
            Layout.fillHeight: true
            model: panel.groups
            boundsBehavior: Flickable.StopAtBounds
            interactive: contentHeight > height
            clip: true
            spacing: 16
            T.ScrollBar.vertical: AppScrollBar {}

            delegate: Column {
                id: group

                required property var modelData

                width: list.width
                spacing: 4

                AppText {
                    x: 24
                    width: parent.width - 2 * x
                    bottomPadding: 4
                    text: group.modelData.title
                    font: Theme.labelMedium
                    color: Theme.onSurfaceVariant
                    Accessible.role: Accessible.Heading
                }
                Repeater {
                    model: group.modelData.entries

                    SidePanelRow {
                        required property var modelData

                        x: 12
                        width: group.width - 2 * x
                        text: modelData.destination.label
                        iconName: modelData.destination.iconName
                        isSelected: modelData.index === panel.selectedIndex
                        onClicked: panel.selected(modelData.index)
                    }
                }
            }
        }

        Divider { Layout.fillWidth: true }
        RowLayout {
            Layout.fillWidth: true
            Layout.margins: 12
            spacing: 0

            SidePanelRow {
                Layout.fillWidth: true
                visible: Navigator.knows("SettingsPage")
                text: panel.settingsLabel
                iconName: "settings"
                onClicked: panel.settingsRequested()
            }
            IconButton {
                visible: Navigator.knows("ThemeSettingsPage")
                iconName: "palette"
                iconSize: 20
                isOutlined: true
                contentColor: Theme.primary
                text: AppStrings.text("主题颜色", "Theme Color")
                onClicked: panel.themeColorRequested()
            }
            IconButton {
                // By the time of day there is nothing to switch.
                enabled: ThemeProvider.themeMode !== AppThemeMode.Auto
                iconName: Theme.isDark ? "dark_mode" : "light_mode"
                iconSize: 20
                isOutlined: true
                text: AppStrings.text("主题", "Theme")
                onClicked: panel.themeToggled()
            }
        }
    }
}
