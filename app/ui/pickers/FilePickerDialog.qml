import QtQuick
import QtQuick.Dialogs
import Kivora.Core
import Kivora.Ui

/// The system's own dialog for opening a file; opened with pickFile.
Item {
    id: picker

    required property Route route
    required property string title
    required property var nameFilters
    /// Where it begins.
    required property url folder

    Component.onCompleted: dialog.open()

    FileDialog {
        id: dialog
        title: picker.title
        nameFilters: picker.nameFilters
        currentFolder: picker.folder
        onAccepted: picker.route.close(selectedFile)
        onRejected: picker.route.close()
    }
}
