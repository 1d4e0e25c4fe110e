import QtQuick
import Kivora.Chat
import Kivora.Ui

/// Where a message is written: a field with the way to the stickers, and the button that sends. A child stands
/// in that button's place while there is nothing to send.
Item {
    id: input

    required property ChatDraft draft
    required property ChatColours colours
    default property alias idleAction: idle.data
    property string hint: "说点什么，@ 提及成员"
    property bool canSend: true
    /// The way to the stickers makes room for a button that empties the field.
    property bool hasClearButton: true
    readonly property bool canClear: hasClearButton && hasText
    /// With the word that is still composed: it goes along when the message is sent.
    readonly property string text: draft.text + field.preeditText
    readonly property bool hasText: text !== ""

    signal stickersWanted
    /// A person is about to write, and the on-screen keyboard, if there is one, has opened.
    signal entered

    function takeFocus(): void {
        field.forceActiveFocus()
    }
    function dropFocus(): void {
        field.focus = false
    }

    implicitHeight: 44

    Timer {
        id: keyboardOpens

        interval: 300
        onTriggered: input.entered()
    }

    Rectangle {
        anchors { left: parent.left; right: slot.left; rightMargin: 8 }
        height: 44
        radius: 22
        color: input.colours.tint
        border.width: field.activeFocus ? 2 : 1
        border.color: field.activeFocus ? input.colours.accent : input.colours.outline

        Behavior on border.color { ColorAnimation { duration: Motion.duration(200) } }

        MentionAutocomplete {
            id: field

            objectName: "chat-field"
            anchors.fill: parent
            leftPadding: 18
            rightPadding: 48
            draft: input.draft
            colours: input.colours
            placeholderText: input.hint
            textSize: 15
            onPressed: keyboardOpens.restart()
        }
        IconButton {
            anchors { right: parent.right; rightMargin: 4; verticalCenter: parent.verticalCenter }
            size: 36
            iconSize: 22
            iconName: input.canClear ? "close" : "sentiment_satisfied_alt"
            text: input.canClear ? "清空" : "表情"
            contentColor: input.colours.quietText
            focusPolicy: Qt.TabFocus
            onClicked: {
                input.takeFocus()
                if (input.canClear)
                    input.draft.clear()
                else
                    input.stickersWanted()
            }
        }
    }

    Item {
        id: slot

        readonly property bool isSending: input.hasText || idle.children.length === 0

        anchors.right: parent.right
        width: 44
        height: 44

        Item {
            id: idle

            anchors.fill: parent
            scale: slot.isSending ? 0 : 1
            visible: scale > 0

            Behavior on scale { NumberAnimation { duration: Motion.duration(160); easing: Theme.curveOut } }
        }
        IconButton {
            objectName: "chat-send"
            size: 44
            iconSize: 20
            iconName: "send"
            text: "发送"
            kind: IconButton.Filled
            enabled: input.canSend
            containerColor: input.hasText ? input.colours.accent : input.colours.tint
            contentColor: input.hasText ? input.colours.onAccent : input.colours.quietText
            focusPolicy: Qt.TabFocus
            scale: slot.isSending ? 1 : 0
            visible: scale > 0
            onClicked: field.submit()

            Behavior on scale { NumberAnimation { duration: Motion.duration(160); easing: Theme.curveOut } }
        }
    }
}
