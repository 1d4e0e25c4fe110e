import QtQuick
import Kivora.Ui

/// Two digits of a time: a choice of what the clock face sets, or a field to type them in. The arrow keys
/// work in both.
FocusScope {
    id: field

    required property string label
    required property int value
    required property int most
    property bool isTyping: false
    property bool isChosen: false
    property alias text: input.text
    readonly property bool acceptableInput: /^\d{1,2}$/.test(input.text) && Number(input.text) <= most

    signal chosen
    signal entered(value: int)
    /// Two digits are there.
    signal completed

    function step(by: int) {
        entered((value + by + most + 1) % (most + 1))
        write()
    }
    function write() { input.text = String(value).padStart(2, "0") }

    width: 96
    height: isTyping ? 96 : 72
    onActiveFocusChanged: if (activeFocus) chosen()
    Component.onCompleted: write()
    onIsTypingChanged: write()
    // What the person types stays as it is typed.
    onValueChanged: if (!isTyping) write()
    Keys.onUpPressed: step(1)
    Keys.onDownPressed: step(-1)

    Rectangle {
        id: box
        width: parent.width
        height: 72
        radius: 8
        color: field.isChosen ? Theme.primaryContainer : Theme.surfaceContainerHighest
        border.width: field.activeFocus || !field.acceptableInput ? 2 : 0
        border.color: field.acceptableInput ? Theme.primary : Theme.error
    }
    TextInput {
        id: input

        anchors.fill: box
        focus: true
        readOnly: !field.isTyping
        font: Theme.displaySmall
        color: field.isChosen ? Theme.onPrimaryContainer : Theme.onSurface
        selectionColor: Theme.primary
        selectedTextColor: Theme.onPrimary
        horizontalAlignment: Text.AlignHCenter
        verticalAlignment: Text.AlignVCenter
        maximumLength: 2
        inputMethodHints: FieldText.hintsFor(Qt.ImhDigitsOnly)
        activeFocusOnTab: true
        Accessible.name: field.label
        onActiveFocusChanged: if (activeFocus && field.isTyping) selectAll()
        onTextEdited: {
            if (!field.acceptableInput)
                return
            field.entered(Number(text))
            if (text.length === 2)
                field.completed()
        }
    }
    MouseArea {
        anchors.fill: box
        enabled: !field.isTyping
        cursorShape: Qt.PointingHandCursor
        onClicked: field.forceActiveFocus()
    }
    AppText {
        anchors { top: box.bottom; topMargin: 4 }
        visible: field.isTyping
        text: field.label
        font: Theme.bodySmall
        color: Theme.onSurfaceVariant
    }
}
