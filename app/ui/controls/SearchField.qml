import QtQuick
import Kivora.Ui

/// Where a person types what to look for: SearchField { placeholderText: "搜索影片"; onSearched: page.search(text) }
///
/// Enter emits `searched`, and Esc empties it first, so that a second Esc may close the page.
AppTextField {
    id: root

    signal searched

    leadingIcon: "search"
    hasClearButton: true
    inputMethodHints: Qt.ImhNoPredictiveText
    Accessible.role: Accessible.EditableText
    onAccepted: searched()
    Keys.onEscapePressed: event => {
        event.accepted = text !== "";
        if (event.accepted) {
            clear();
            textEdited();
        }
    }

    background: Rectangle {
        radius: height / 2
        color: root.hovered && !root.activeFocus
               ? Qt.tint(Theme.surfaceContainerHigh, Qt.alpha(Theme.onSurface, 0.05)) : Theme.surfaceContainerHigh
        border.width: root.activeFocus ? 2 : 0
        border.color: Theme.primary
    }
}
