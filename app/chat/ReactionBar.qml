import QtQuick
import QtQuick.Templates as T
import Kivora.Chat
import Kivora.Ui

/// The emojis that people react with; a click sends one. By keyboard it is one stop, and the arrows go from emoji to
/// emoji. It folds away with ReactionToggleButton.
Item {
    id: bar

    required property RoomReactions reactions
    required property ChatColours colours
    property int duration: 200
    readonly property bool isShown: ReactionSettings.isBarVisible && ReactionSettings.emojis.length > 0

    implicitHeight: isShown ? 36 : 0
    visible: implicitHeight > 0
    clip: true

    Behavior on implicitHeight {
        NumberAnimation { duration: Motion.duration(bar.duration); easing.type: Easing.OutCubic }
    }

    ListView {
        id: strip

        function go(by: int): void {
            const next = Math.max(0, Math.min(count - 1, currentIndex + by))
            positionViewAtIndex(next, ListView.Contain)
            // First the focus: who has it must stay a stop.
            itemAtIndex(next).forceActiveFocus(Qt.TabFocusReason)
            currentIndex = next
        }

        width: parent.width
        height: 36
        orientation: ListView.Horizontal
        spacing: 6
        boundsBehavior: Flickable.StopAtBounds
        model: ReactionSettings.emojis

        delegate: T.Button {
            id: button

            required property string modelData
            readonly property bool takesQuickClicks: true

            // Some people react in words.
            implicitWidth: Math.max(36, picture.implicitWidth)
            implicitHeight: 36
            hoverEnabled: true
            focusPolicy: ListView.isCurrentItem ? Qt.TabFocus : Qt.NoFocus
            scale: down ? 0.85 : 1
            Accessible.name: modelData
            onClicked: bar.reactions.sendReaction(modelData)
            Keys.onLeftPressed: strip.go(-1)
            Keys.onRightPressed: strip.go(1)

            Behavior on scale { NumberAnimation { duration: Theme.durationShort; easing: Theme.curveOvershoot } }
            EnterPresses {}
            HandCursor {}

            background: Rectangle {
                radius: 10
                color: bar.colours.tint

                StateLayer {
                    control: button
                    radius: parent.radius
                    color: bar.colours.text
                }
                FocusRing {
                    control: button
                    anchors.margins: 0
                    radius: parent.radius
                }
            }
            contentItem: Item {
                EmojiPicture {
                    id: picture

                    anchors.centerIn: parent
                    emoji: button.modelData
                    size: 20
                }
            }
        }
    }
}
