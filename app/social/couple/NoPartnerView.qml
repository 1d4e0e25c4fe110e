import QtQuick
import QtQuick.Layouts
import Kivora.Couple
import Kivora.Ui

/// The couple's space of who has no partner yet: who has asked, how to ask, and what for.
ColumnLayout {
    id: view

    required property CoupleSpacePage page
    required property CoupleRequests requests

    spacing: 16

    CoupleRequestsSection {
        Layout.fillWidth: true
        Layout.bottomMargin: 12
        requests: view.requests
    }
    ShapedIcon {
        Layout.alignment: Qt.AlignHCenter
        Layout.topMargin: 16
        iconName: "favorite"
        size: 96
        iconSize: 40
        background: Qt.alpha(Tones.couple, 0.16)
        foreground: Tones.couple
    }
    AppText {
        Layout.fillWidth: true
        text: "绑定另一半，解锁专属体验"
        font: Theme.titleLarge
        wrapMode: Text.Wrap
        horizontalAlignment: Text.AlignHCenter
        Accessible.role: Accessible.Heading
    }
    CoupleButton {
        Layout.alignment: Qt.AlignHCenter
        Layout.bottomMargin: 16
        implicitHeight: 48
        radius: 24
        iconName: "favorite"
        text: "发送绑定申请"
        onClicked: view.page.openRequestDialog(false)
    }
    SectionTitle {
        Layout.fillWidth: true
        Layout.leftMargin: 16
        title: "绑定后你可以"
        subtitle: "四项功能都需要先绑定情侣关系"
    }
    SegmentedList {
        Layout.fillWidth: true

        LockedFeatureRow {
            iconName: "play_circle"
            title: "一起同步看片"
            subtitle: "创建情侣房间，实时同步播放，异地也能一起看电影"
        }
        LockedFeatureRow {
            iconName: "menu_book"
            title: "共同观影记录"
            subtitle: "自动记录一起看过的每一部片，属于你们的专属回忆"
        }
        LockedFeatureRow {
            iconName: "favorite"
            title: "共享收藏夹"
            subtitle: "收藏喜欢的影片，对方也能看到和播放"
        }
        LockedFeatureRow {
            iconName: "leaderboard"
            title: "情侣排行榜"
            subtitle: "秀出你们的天数，看看谁是最长久的情侣"
        }
    }
}
