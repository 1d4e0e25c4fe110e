import QtQuick
import Kivora.Ui

/// Where a person types what to look for: SearchField { placeholderText: "搜索影片"; onSearched: page.search(text) }
///
/// Enter emits `searched`, and so does emptying the field, since old results fit no longer. With `pause: 500` it
/// also comes half a second after the last key. Esc empties the field first, so that a second Esc may close
/// the page. A list at hand is filtered at once: onFilterChanged: page.applyFilter(filter)
AppTextField {
    id: root

    /// In milliseconds; 0 waits for Enter.
    property int pause: 0
    property string lastSearch: ""
    /// The text; while a word is composed that takes the old one's place, still that one.
    property string filter: text

    signal searched

    function follow(): void {
        if (text !== "" || preeditText === "")
            filter = text;
    }
    function search(): void {
        typing.stop();
        lastSearch = text;
        searched();
    }

    leadingIcon: "search"
    hasClearButton: true
    Accessible.role: Accessible.EditableText
    onAccepted: search()
    onTextEdited: {
        // The first letter of a composed word has already taken the old one's place: its results stay until then.
        if (text === "" && preeditText === "")
            search();
        else if (pause > 0)
            typing.restart();
    }
    onTextChanged: follow()
    onPreeditTextChanged: {
        follow();
        // It was given up.
        if (text === "" && preeditText === "" && lastSearch !== "")
            search();
    }
    Keys.onEscapePressed: event => {
        event.accepted = text !== "";
        if (event.accepted) {
            clear();
            textEdited();
        }
    }

    Timer {
        id: typing

        interval: root.pause
        onTriggered: if (root.text !== "" && root.text !== root.lastSearch) root.search()
    }

    background: Rectangle {
        radius: height / 2
        color: root.hovered && !root.activeFocus
               ? Qt.tint(Theme.surfaceContainerHigh, Qt.alpha(Theme.onSurface, 0.05)) : Theme.surfaceContainerHigh
        border.width: root.activeFocus ? 2 : 0
        border.color: Theme.primary
    }
}
