import QtQuick
import Kivora.Chat
import Kivora.Ui

/// The smaller input of a chat beside a film. Its children stand between the field and the button that sends.
Item {
    id: input

    required property ChatDraft draft
    required property ChatColours colours
    default property alias trailing: buttons.data

    signal stickersWanted

    function takeFocus(): void {
        field.forceActiveFocus()
    }
    function dropFocus(): void {
        field.focus = false
    }

    implicitHeight: 36

    Rectangle {
        anchors { left: parent.left; right: buttons.left; rightMargin: 6 }
        height: 36
        radius: 18
        color: input.colours.tint
        border.width: 1
        border.color: field.activeFocus ? input.colours.accent : "transparent"

        MentionAutocomplete {
            id: field

            anchors.fill: parent
            leftPadding: 14
            rightPadding: 38
            draft: input.draft
            colours: input.colours
            placeholderText: "发消息，@ 提及成员"
            textSize: 13
        }
        IconButton {
            anchors { right: parent.right; rightMargin: 3; verticalCenter: parent.verticalCenter }
            size: 30
            iconSize: 18
            iconName: "sentiment_satisfied_alt"
            text: "表情"
            contentColor: input.colours.quietText
            focusPolicy: Qt.TabFocus
            onClicked: {
                input.takeFocus()
                input.stickersWanted()
            }
        }
    }
    Row {
        id: buttons

        anchors { right: send.left; rightMargin: children.length > 0 ? 6 : 0 }
    }
    IconButton {
        id: send

        anchors.right: parent.right
        size: 36
        iconSize: 18
        iconName: "send"
        text: "发送"
        kind: IconButton.Filled
        containerColor: input.colours.accent
        contentColor: input.colours.onAccent
        focusPolicy: Qt.TabFocus
        onClicked: field.submit()
    }
}
