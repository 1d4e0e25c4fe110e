import QtQuick
import Kivora.Ui

/// Text that people can select and copy, such as a room code or a message: SelectableText { text: room.code }
TextEdit {
    id: root

    readOnly: true
    selectByMouse: true
    textFormat: TextEdit.PlainText
    wrapMode: TextEdit.Wrap
    color: Theme.textColor
    font: Theme.bodyMedium
    selectionColor: Theme.primary
    selectedTextColor: Theme.onPrimary
    activeFocusOnTab: false
    Accessible.role: Accessible.StaticText
    Accessible.name: text

    HoverHandler { cursorShape: Qt.IBeamCursor }
    EditMenu { editor: root }
}
