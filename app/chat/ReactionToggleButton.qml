import QtQuick
import Kivora.Chat
import Kivora.Ui

/// Folds the reaction bar away and back, for every room.
IconButton {
    required property ChatColours colours

    size: 44
    iconSize: 20
    iconName: "favorite"
    isOutlined: !ReactionSettings.isBarVisible
    text: ReactionSettings.isBarVisible ? "收起互动表情" : "互动表情"
    contentColor: ReactionSettings.isBarVisible ? colours.accent : colours.quietText
    focusPolicy: Qt.TabFocus
    onClicked: ReactionSettings.isBarVisible = !ReactionSettings.isBarVisible
}
