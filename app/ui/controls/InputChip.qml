import QtQuick
import Kivora.Ui

/// Something a person has entered or chosen and can take away again, also with Delete or Backspace:
/// InputChip { text: tag; onRemoved: page.removeTag(tag) }
BaseChip {
    id: root

    signal removed

    trailingWidth: 18
    containerColor: Theme.surfaceContainerHighest
    Keys.onDeletePressed: removed()
    Keys.onPressed: event => {
        if (event.key === Qt.Key_Backspace) {
            event.accepted = true;
            removed();
        }
    }

    IconButton {
        anchors { right: parent.right; rightMargin: 4; verticalCenter: parent.verticalCenter }
        size: 24
        iconSize: 16
        iconName: "close"
        text: AppStrings.text("移除", "Remove")
        focusPolicy: Qt.NoFocus
        contentColor: root.shownContentColor
        onClicked: root.removed()
    }
}
