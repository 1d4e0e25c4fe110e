import QtQuick
import QtQuick.Dialogs
import QtQuick.Templates as T
import Kivora.Core
import Kivora.Ui

/// The system's own dialog for opening a file; opened with pickFile. It may come to lie behind the client's window:
/// then one sees here what is waited for.
AppDialog {
    id: picker

    required property var nameFilters
    /// Where it begins.
    required property url folder

    preferredWidth: 320
    Keys.onEscapePressed: route.close()
    Component.onCompleted: {
        // After a click beside the system's dialog one still chooses there.
        route.holdsBack = true;
        const popups = T.Overlay.overlay.children.length;
        dialog.open();
        // Where the system has none, Qt draws one into this window, which neither takes the focus nor goes by itself.
        if (T.Overlay.overlay.children.length > popups)
            Qt.callLater(() => T.Overlay.overlay.children[popups]?.forceActiveFocus(Qt.TabFocusReason));
    }

    Connections {
        target: picker.route
        function onIsClosingChanged() { dialog.close() }
    }
    actions: TextButton {
        text: AppStrings.text("取消", "Cancel")
        onClicked: picker.route.close()
    }

    AppText {
        width: parent.width
        text: AppStrings.text("请在打开的文件窗口中选择", "Choose it in the window that has opened")
        wrapMode: Text.Wrap
    }
    FileDialog {
        id: dialog
        title: picker.title
        nameFilters: picker.nameFilters
        currentFolder: picker.folder
        onAccepted: picker.route.close(selectedFile)
        onRejected: picker.route.close()
    }
}
