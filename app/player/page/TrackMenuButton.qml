import QtQuick
import QtQml
import Kivora.Player
import Kivora.Ui

/// A word in the control row that opens the choice of sound or of subtitles.
PlayerMenuButton {
    id: root

    /// As PlayerTracks makes them.
    required property var rows
    property bool canPickFromDrive: false

    signal picked(string id)
    signal driveWanted()

    enabled: rows.length > 0 || canPickFromDrive
    menu: AppMenu {
        id: choices
        Instantiator {
            model: root.rows
            MenuOptionItem {
                required property var modelData
                text: modelData.label
                isChecked: modelData.isChosen
                onTriggered: root.picked(modelData.id)
            }
            onObjectAdded: (index, item) => choices.insertItem(index, item)
            onObjectRemoved: (index, item) => choices.removeItem(item)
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
