import QtQuick
import Kivora.Ui

/// The menu of a right click or a long press in a text: cut, copy, paste, select all. EditMenu { editor: field }
Item {
    id: root

    /// A text field, a text area or a selectable text.
    required property var editor
    readonly property bool canWrite: !editor.readOnly && editor.enabled
    readonly property bool isSecret: editor.echoMode !== undefined && editor.echoMode !== TextInput.Normal

    function act(name: string): void {
        // The menu still has the focus, and what changes in a field without it counts as not typed.
        editor.forceActiveFocus();
        editor[name]();
    }

    anchors.fill: parent

    LongPress {
        property int start
        property int end

        parent: root.editor
        // A finger that comes down takes away the selection, which may be what it wants to copy.
        onIsTouchedChanged: {
            if (isTouched) {
                start = root.editor.selectionStart;
                end = root.editor.selectionEnd;
            }
        }
        onRequested: point => {
            root.editor.forceActiveFocus();
            if (isTouched && start < end)
                root.editor.select(start, end);
            loader.active = true;
            loader.item.popup(root, point);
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
                onTriggered: root.act("cut")
            }
            MenuOptionItem {
                text: AppStrings.text("复制", "Copy")
                iconName: "content_copy"
                enabled: !root.isSecret && root.editor.selectedText !== ""
                onTriggered: root.act("copy")
            }
            MenuOptionItem {
                text: AppStrings.text("粘贴", "Paste")
                iconName: "content_paste"
                enabled: root.canWrite && root.editor.canPaste
                onTriggered: root.act("paste")
            }
            MenuOptionItem {
                text: AppStrings.text("全选", "Select all")
                iconName: "select_all"
                enabled: root.editor.length > 0
                onTriggered: root.act("selectAll")
            }
        }
    }
}
