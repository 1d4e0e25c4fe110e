import QtQuick
import Kivora.Ui

Section {
    id: root
    title: AppStrings.text("文字", "Type")

    Column {
        width: root.width
        spacing: 10
        Repeater {
            model: ["displayLarge", "displayMedium", "displaySmall", "headlineLarge", "headlineMedium", "headlineSmall",
                    "titleLarge", "titleMedium", "titleSmall", "bodyLarge", "bodyMedium", "bodySmall",
                    "labelLarge", "labelMedium", "labelSmall"]
            AppText {
                required property string modelData
                width: parent.width
                text: AppStrings.text("一起看电影 Kivora 2026 ", "Watch together 2026 ") + modelData
                font: Theme[modelData]
            }
        }
        AppText {
            width: Math.min(parent.width, 420)
            wrapMode: Text.Wrap
            text: AppStrings.text("房主播放、暂停或拖动进度时，所有人的播放器都会同步跟随。你可以用 6 位房间号（例如 638204）邀请好友，也可以直接发送链接。",
                                  "When the owner plays, pauses or seeks, every player follows. Invite friends with "
                                  + "the six digits of the room, such as 638204, or send them a link.")
        }
    }
}
