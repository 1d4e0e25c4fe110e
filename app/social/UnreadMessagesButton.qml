import QtQuick
import Kivora.Core
import Kivora.Social
import Kivora.Ui

/// The way to the conversations, with the number of messages that wait there.
IconButton {
    id: button

    readonly property int count: UnreadMessageCounter.total

    visible: AppConfigProvider.revision >= 0 && AppConfigProvider.isFeatureEnabled("social")
    iconName: "chat_bubble_outline"
    text: count > 0 ? "消息，" + count + " 条未读" : "消息"
    onClicked: UnreadMessageCounter.showChats()

    Badge {
        anchors { left: parent.horizontalCenter; bottom: parent.verticalCenter; leftMargin: 2; bottomMargin: 2 }
        visible: button.count > 0
        count: button.count
    }
}
