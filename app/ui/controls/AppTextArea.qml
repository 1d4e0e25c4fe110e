import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// Text of several lines, which grows with what is written from `minimumLines` to `maximumLines` and then
/// scrolls: AppTextArea { label: "公告"; maximumLength: 200 }
///
/// `maximumLength` is counted below it; what goes beyond is marked as an error and not cut off.
FocusScope {
    id: root

    property alias text: editor.text
    property alias placeholderText: editor.placeholderText
    property alias readOnly: editor.readOnly
    property alias font: editor.font
    readonly property alias cursorPosition: editor.cursorPosition
    property string label
    property string helperText
    property string errorText
    property string leadingIcon
    property int maximumLength: 0
    /// As in AppTextField.
    property int characters: Qt.ImhNone
    property int minimumLines: 3
    property int maximumLines: 8
    readonly property int length: editor.length

    readonly property int textX: leadingIcon !== "" ? 48 : 16
    readonly property int textTop: label !== "" ? 26 : 12
    readonly property int lineHeight: Math.ceil(metrics.lineSpacing)

    function remove(start: int, end: int): void {
        editor.remove(start, end)
    }
    /// What is on the clipboard takes the place of all that is written here.
    function pasteAll(): void {
        if (!editor.canPaste)
            return
        editor.selectAll()
        editor.paste()
    }

    implicitWidth: 280
    implicitHeight: textTop + 12 + note.implicitHeight
                    + lineHeight * Math.max(minimumLines, Math.min(maximumLines, editor.lineCount))

    FontMetrics {
        id: metrics
        font: editor.font
    }

    FieldBackground {
        anchors { fill: parent; bottomMargin: note.implicitHeight }
        label: root.label
        hasFocus: editor.activeFocus
        isHovered: editor.hovered
        hasError: root.errorText !== "" || root.maximumLength > 0 && root.length > root.maximumLength
        isRaised: editor.activeFocus || editor.length > 0 || editor.preeditText !== ""
        textX: root.textX
    }
    Icon {
        x: 14
        y: (root.label !== "" ? 56 : 48) / 2 - height / 2
        visible: root.leadingIcon !== ""
        name: root.leadingIcon
        size: 22
        color: Theme.onSurfaceVariant
    }

    Flickable {
        id: scroller
        anchors { fill: parent; topMargin: root.textTop; bottomMargin: note.implicitHeight + 12 }
        clip: true
        contentWidth: width
        contentHeight: editor.height
        boundsBehavior: Flickable.StopAtBounds
        T.ScrollBar.vertical: AppScrollBar {}

        T.TextArea.flickable: T.TextArea {
            id: editor

            leftPadding: root.textX
            rightPadding: 16
            focus: true
            font: Theme.bodyLarge
            color: enabled ? Theme.textColor : Qt.alpha(Theme.onSurface, 0.38)
            selectionColor: Theme.primary
            selectedTextColor: Theme.onPrimary
            textFormat: TextEdit.PlainText
            wrapMode: TextEdit.Wrap
            inputMethodHints: FieldText.hintsFor(root.characters)
            selectByMouse: true
            hoverEnabled: true
            // Tab leads on to the next field, as everywhere else.
            Keys.priority: Keys.BeforeItem
            Keys.onTabPressed: nextItemInFocusChain(true).forceActiveFocus(Qt.TabFocusReason)
            Keys.onBacktabPressed: nextItemInFocusChain(false).forceActiveFocus(Qt.BacktabFocusReason)
            Accessible.name: root.label !== "" ? root.label : placeholderText

            AppText {
                x: root.textX
                width: parent.width - x - 16
                visible: editor.length === 0 && editor.preeditText === "" && (root.label === "" || editor.activeFocus)
                text: editor.placeholderText
                font: editor.font
                color: Theme.onSurfaceVariant
                opacity: 0.8
                wrapMode: Text.Wrap
                Accessible.ignored: true
            }
            EditMenu { editor: editor }
        }
    }

    FieldNote {
        id: note
        anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
        helperText: root.helperText
        errorText: root.errorText
        length: root.length
        maximumLength: root.maximumLength
    }
}
