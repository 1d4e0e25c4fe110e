import QtQuick
import Kivora.Ui

/// A round button that becomes a field while somebody searches.
Item {
    id: box

    property bool isOpen: false

    signal searched(string text)

    function clear(): void {
        field.text = ""
        field.focus = false
        isOpen = false
    }

    // Ends where the cards below do.
    implicitWidth: isOpen ? 228 : 48
    implicitHeight: 48
    clip: true

    Behavior on implicitWidth { NumberAnimation { duration: Motion.duration(200); easing: Theme.curveInOut } }

    Keys.onEscapePressed: event => {
        event.accepted = isOpen
        isOpen = false
        button.forceActiveFocus()
    }

    IconButton {
        id: button

        anchors.verticalCenter: parent.verticalCenter
        visible: !box.isOpen
        kind: IconButton.Tonal
        iconName: "search"
        text: AppStrings.text("搜索房间...", "Search rooms...")
        onClicked: {
            box.isOpen = true
            field.forceActiveFocus()
        }
    }
    SearchField {
        id: field

        width: parent.width - 8
        visible: box.isOpen
        placeholderText: AppStrings.text("搜索房间...", "Search rooms...")
        onFilterChanged: box.searched(filter)
        // What was found stays while the field makes way again.
        onActiveFocusChanged: if (!activeFocus) box.isOpen = false
    }
}
