import QtQuick
import Kivora.Ui

/// The menu of a right click in a text: cut, copy, paste, select all. EditMenu { editor: field }
Item {
    id: root

    /// A text field, a text area or a selectable text.
    required property var editor
    readonly property bool canWrite: !editor.readOnly && editor.enabled
    readonly property bool isSecret: editor.echoMode !== undefined && editor.echoMode !== TextInput.Normal

    anchors.fill: parent

    TapHandler {
        acceptedButtons: Qt.RightButton
        gesturePolicy: TapHandler.ReleaseWithinBounds
        onTapped: point => {
            root.editor.forceActiveFocus();
            loader.active = true;
            loader.item.popup(root, point.position);
        }
    }

    // Most fields never show it.
    Loader {
        id: loader
        active: false
        sourceComponent: AppMenu {
            MenuOptionItem {
                text: AppStrings.text("剪切", "Cut")
                iconName: "content_cut"
                enabled: root.canWrite && !root.isSecret && root.editor.selectedText !== ""
                onTriggered: root.editor.cut()
            }
            MenuOptionItem {
                text: AppStrings.text("复制", "Copy")
                iconName: "content_copy"
                enabled: !root.isSecret && root.editor.selectedText !== ""
                onTriggered: root.editor.copy()
            }
            MenuOptionItem {
                text: AppStrings.text("粘贴", "Paste")
                iconName: "content_paste"
                enabled: root.canWrite && root.editor.canPaste
                onTriggered: root.editor.paste()
            }
            MenuOptionItem {
                text: AppStrings.text("全选", "Select all")
                iconName: "select_all"
                enabled: root.editor.length > 0
                onTriggered: root.editor.selectAll()
            }
        }
    }
}
