import QtQuick
import QtQml
import Kivora.Player
import Kivora.Ui

/// A word in the control row that opens the choice of sound or of subtitles.
PlayerTextButton {
    id: root

    /// As PlayerTracks makes them.
    required property var rows
    required property string hint
    readonly property bool isMenuOpen: menu.visible
    property bool wasOpen: false
    property bool canPickFromDrive: false

    signal picked(string id)
    signal driveWanted()

    enabled: rows.length > 0 || canPickFromDrive
    Accessible.role: Accessible.ButtonMenu
    Accessible.name: hint
    // The press outside closes an open menu; the click must not open it again.
    onPressed: wasOpen = menu.visible
    onClicked: if (!wasOpen) menu.popup(root, (width - menu.implicitWidth) / 2, -menu.implicitHeight - 8)

    AppToolTip {
        text: root.hint
        visible: root.hovered && !root.isMenuOpen
    }
    AppMenu {
        id: menu
        Instantiator {
            model: root.rows
            MenuOptionItem {
                required property var modelData
                text: modelData.label
                isChecked: modelData.isChosen
                onTriggered: root.picked(modelData.id)
            }
            onObjectAdded: (index, item) => menu.insertItem(index, item)
            onObjectRemoved: (index, item) => menu.removeItem(item)
        }
        MenuOptionItem {
            visible: root.canPickFromDrive
            height: visible ? implicitHeight : 0
            iconName: "cloud_download"
            text: AppStrings.text("从网盘选择字幕", "Choose from a drive")
            onTriggered: root.driveWanted()
        }
    }
}
