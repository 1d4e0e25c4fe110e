import QtQuick
import Kivora.Gallery
import Kivora.Ui

Section {
    id: root
    title: AppStrings.text("对话", "Conversation")

    Sample {
        label: "ConversationList"
        Column {
            width: Math.min(root.width, 400)
            spacing: 8

            Rectangle {
                width: parent.width
                height: 360
                radius: Theme.radiusLarge
                color: Theme.surfaceContainerLow

                ConversationList {
                    anchors.fill: parent
                    sideMargin: 12
                    pages: GallerySamples.messages
                    delegate: Row {
                        id: line

                        required property var item

                        width: ListView.view.rowWidth
                        spacing: 10

                        Avatar { id: face; name: line.item.name; size: 32 }
                        Column {
                            width: parent.width - face.width - parent.spacing

                            AppText { text: line.item.name; font: Theme.labelMedium; color: Theme.onSurfaceVariant }
                            AppText { width: parent.width; text: line.item.text; wrapMode: Text.Wrap }
                        }
                    }
                }
            }
            TonalButton {
                text: AppStrings.text("说一句", "Say something")
                onClicked: GallerySamples.say(AppStrings.text("我到了！", "I am here!"))
            }
        }
    }
}
