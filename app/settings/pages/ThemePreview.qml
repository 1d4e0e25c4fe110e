import QtQuick
import Kivora.Settings
import Kivora.SettingsPages

/// The client by day or by night; when the time of day decides, both, parted by a slanted line.
Item {
    id: preview

    required property ThemeSettingsPage page
    readonly property bool isAuto: ThemeProvider.themeMode === AppThemeMode.Auto

    implicitWidth: day.implicitWidth
    implicitHeight: day.implicitHeight

    ThemeMockup {
        id: day
        colours: ThemeProvider.themeMode === AppThemeMode.Dark ? preview.page.darkMockup : preview.page.lightMockup
    }
    // Its left edge parts the two; what is in it stands upright again over the other one.
    Item {
        id: night

        x: preview.width / 2
        y: (preview.height - height) / 2
        width: 400
        height: 400
        visible: preview.isAuto
        clip: true
        transformOrigin: Item.Left
        rotation: 18

        ThemeMockup {
            x: -width / 2
            y: (parent.height - height) / 2
            rotation: -parent.rotation
            colours: preview.page.darkMockup
        }
    }
    Rectangle {
        anchors.centerIn: parent
        width: 3
        height: preview.height / Math.cos(night.rotation * Math.PI / 180) - 2
        visible: preview.isAuto
        antialiasing: true
        rotation: night.rotation
        color: preview.page.darkMockup.accent
    }
}
