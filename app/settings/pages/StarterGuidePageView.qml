import QtQuick
import Kivora.Core
import Kivora.SettingsPages
import Kivora.Ui

/// Where videos can come from, the easiest way first.
AppPage {
    id: root

    title: AppStrings.text("接入你的内容", "Bring your own videos")

    ScrollingBody {
        topMargin: 8
        sideMargin: 16
        spacing: 12

        AppText {
            width: parent.width
            bottomPadding: 4
            text: AppStrings.text("Kivora 是一起看的播放器，内容由你自己接入。以下方式按上手难度排列：",
                                  "Kivora is a player for watching together; the videos are yours to bring. The easiest ways come first:")
            font: Theme.bodyMedium
            color: Theme.onSurfaceVariant
            wrapMode: Text.Wrap
        }
        StarterCard {
            width: parent.width
            pageName: "BilibiliParsePage"
            iconName: "play_circle"
            title: AppStrings.text("B 站视频", "Bilibili videos")
            badge: AppStrings.text("最简单", "Easiest")
            description: AppStrings.text("登录 B 站账号后，粘贴视频链接即可解析播放，和 TA 一起看番、看视频",
                                         "Sign in to Bilibili, paste the link of a video and watch it together")
        }
        StarterCard {
            width: parent.width
            pageName: "QuarkEntryPage"
            iconName: "cloud"
            title: AppStrings.text("网盘资源", "Cloud drive")
            badge: AppStrings.text("需要网盘账号", "Needs an account")
            description: AppStrings.text("登录夸克网盘，播放你网盘里保存的影片",
                                         "Sign in to the Quark drive and play the films you keep there")
        }
        StarterCard {
            width: parent.width
            iconName: "link"
            title: AppStrings.text("直接粘贴链接", "Paste a link")
            badge: AppStrings.text("进阶", "Advanced")
            description: AppStrings.text("创建房间时粘贴视频直链（mp4/m3u8 等），适合有自有资源的用户",
                                         "Paste the direct address of a video (mp4, m3u8 …) when you create a room")
        }
    }
}
