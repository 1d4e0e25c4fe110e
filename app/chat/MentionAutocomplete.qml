import QtQuick
import QtQuick.Templates as T
import Kivora.Chat
import Kivora.Ui

/// The line that a message is written in. After an "@" it offers the members; arrows choose, Enter takes.
T.TextField {
    id: field

    required property ChatDraft draft
    required property ChatColours colours
    required property int textSize
    /// While the draft writes into the field, the field does not write back.
    property bool isTakingOver: false

    function report(): void {
        if (isTakingOver || !activeFocus)
            return
        // The ends of the selection lag behind the cursor.
        const isSelecting = selectedText !== ""
        draft.edit(text, isSelecting ? selectionStart : cursorPosition, isSelecting ? selectionEnd : cursorPosition)
    }
    function submit(): void {
        draft.send()
        forceActiveFocus()
    }
    function takeOver(): void {
        isTakingOver = true
        text = draft.text
        cursorPosition = Math.min(draft.selectionStart, length)
        isTakingOver = false
    }

    verticalAlignment: TextInput.AlignVCenter
    font: Theme.letters(textSize)
    color: colours.text
    selectionColor: colours.accent
    selectedTextColor: colours.onAccent
    selectByMouse: true
    validator: SingleLine {}
    Accessible.name: placeholderText
    Component.onCompleted: takeOver()
    onTextChanged: report()
    onCursorPositionChanged: report()
    onSelectedTextChanged: report()

    Keys.onPressed: event => {
        const isOpen = options.visible
        const isEnter = event.key === Qt.Key_Return || event.key === Qt.Key_Enter
        event.accepted = isEnter || isOpen && [Qt.Key_Up, Qt.Key_Down, Qt.Key_Tab, Qt.Key_Escape].includes(event.key)
        if (isEnter && !isOpen)
            submit()
        else if (isEnter || isOpen && event.key === Qt.Key_Tab)
            draft.choose(draft.highlighted)
        else if (isOpen && event.key === Qt.Key_Up)
            draft.highlighted -= 1
        else if (isOpen && event.key === Qt.Key_Down)
            draft.highlighted += 1
        else if (isOpen && event.key === Qt.Key_Escape)
            draft.dismissSuggestions()
    }

    Connections {
        target: field.draft

        function onReplaced(): void {
            field.takeOver()
        }
        function onTextChanged(): void {
            if (field.text !== field.draft.text)
                field.takeOver()
        }
    }

    AppText {
        x: field.leftPadding
        width: field.width - x - field.rightPadding
        height: field.height
        verticalAlignment: Text.AlignVCenter
        visible: field.text === "" && field.preeditText === ""
        text: field.placeholderText
        font: field.font
        color: field.colours.quietText
        Accessible.ignored: true
    }
    EditMenu { editor: field }

    T.Popup {
        id: options

        readonly property real windowWidth: field.Window.width
        property bool opensAbove: true

        objectName: "mention-options"
        visible: field.activeFocus && field.draft.suggestions.length > 0
        y: opensAbove ? -height - 8 : field.height + 8
        width: Math.max(Math.min(windowWidth - 24, 220), Math.min(windowWidth - 24, 320, field.width))
        height: Math.min(240, list.contentHeight + topPadding + bottomPadding)
        margins: 12
        verticalPadding: 6
        closePolicy: T.Popup.NoAutoClose
        onAboutToShow: {
            const above = field.mapToItem(null, 0, 0).y
            opensAbove = above > field.Window.height - above - field.height
        }

        background: Rectangle {
            radius: Theme.radiusMedium
            color: field.colours.card

            SoftShadow { radius: parent.radius }
        }
        contentItem: ListView {
            id: list

            model: field.draft.suggestions
            currentIndex: field.draft.highlighted
            boundsBehavior: Flickable.StopAtBounds
            clip: true
            T.ScrollBar.vertical: AppScrollBar {}

            delegate: T.ItemDelegate {
                id: option

                required property chatMember modelData
                required property int index

                width: ListView.view.width
                implicitHeight: 48
                hoverEnabled: true
                focusPolicy: Qt.NoFocus
                Accessible.name: "@" + modelData.name
                onClicked: field.draft.choose(index)

                background: Rectangle {
                    color: option.hovered || option.ListView.isCurrentItem ? field.colours.tint : "transparent"
                }
                contentItem: Item {
                    Avatar {
                        id: avatar

                        x: 12
                        anchors.verticalCenter: parent.verticalCenter
                        name: option.modelData.name
                        source: option.modelData.avatarUrl
                        size: 32
                    }
                    AppText {
                        anchors {
                            left: avatar.right
                            leftMargin: 12
                            right: add.left
                            rightMargin: 8
                            verticalCenter: parent.verticalCenter
                        }
                        text: "@" + option.modelData.name
                        font.weight: Font.DemiBold
                        color: field.colours.text
                    }
                    Icon {
                        id: add

                        anchors { right: parent.right; rightMargin: 12; verticalCenter: parent.verticalCenter }
                        name: "add"
                        size: 18
                        color: field.colours.quietText
                    }
                }
            }
        }
    }
}
