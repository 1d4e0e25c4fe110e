import QtQuick
import Kivora.Core
import Kivora.People
import Kivora.Reviews
import Kivora.Ui

/// What somebody wrote about a film, on their own profile. It leads to all of it and what others say.
PressableCard {
    id: card

    required property Review item

    accessibleName: "查看「" + (item.title || "影评") + "」的评论"
    onClicked: Navigator.show("ReviewCommentsSheet", {review: item})

    Column {
        spacing: 8

        AppText {
            width: parent.width
            text: card.item.title || "未知影评"
            wrapMode: Text.Wrap
            maximumLineCount: 4
            font.pixelSize: 15
            font.weight: Font.DemiBold
        }
        AppText {
            width: parent.width
            visible: text !== ""
            text: card.item.plainText
            wrapMode: Text.Wrap
            maximumLineCount: 6
            font.pixelSize: 13
            lineHeight: 1.4
        }
        AppText {
            text: TimeLabels.formatTimeAgo(card.item.createdAt)
            color: Theme.onSurfaceVariant
            font.pixelSize: 12
        }
    }
}
