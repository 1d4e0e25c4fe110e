import QtQuick
import QtQuick.Layouts
import Kivora.Core
import Kivora.Couple
import Kivora.Ui

/// The couple's space of two who are one: since when, when that day returns, and all that is theirs.
ColumnLayout {
    id: view

    required property CoupleSpacePage page
    readonly property boundCouple couple: page.couple

    spacing: 12

    SurfaceCard {
        Layout.fillWidth: true
        radius: 24
        verticalPadding: 24

        ColumnLayout {
            spacing: 8

            CoupleAvatars {
                Layout.alignment: Qt.AlignHCenter
                Layout.bottomMargin: 4
                firstName: AuthSession.username || "我"
                firstAvatar: AuthSession.avatarUrl
                secondName: view.couple.partnerName
                secondAvatar: view.couple.partner.avatarUrl
            }
            CoupleNames {
                Layout.alignment: Qt.AlignHCenter
                first: view.couple.ownName
                second: view.couple.partnerName
            }
            AppText {
                Layout.alignment: Qt.AlignHCenter
                text: "在一起 " + view.couple.daysTogether + " 天"
                color: Tones.couple
                font.pixelSize: 26
                font.weight: Font.Bold
            }
            AppText {
                Layout.alignment: Qt.AlignHCenter
                visible: view.couple.anniversaryText !== ""
                text: "纪念日 " + view.couple.anniversaryText
                color: Theme.onSurfaceVariant
            }
        }
    }
    SurfaceCard {
        Layout.fillWidth: true
        visible: view.couple.countdown !== ""

        RowLayout {
            spacing: 16

            AppText {
                text: view.couple.countdown
                color: Tones.couple
                font.pixelSize: 24
                font.weight: Font.Bold
            }
            TileText {
                title: view.couple.countdownTitle
                subtitle: view.couple.countdownDetail
            }
            Rectangle {
                implicitWidth: 36
                implicitHeight: 36
                radius: 18
                color: view.couple.isNear ? Qt.alpha(Tones.couple, 0.14) : Tones.chip

                Icon {
                    anchors.centerIn: parent
                    name: view.couple.isNear ? "notifications_active" : "notifications"
                    size: 18
                    color: view.couple.isNear ? Tones.couple : Theme.onSurfaceVariant
                }
            }
        }
    }
    SectionTitle {
        Layout.fillWidth: true
        Layout.topMargin: 12
        Layout.leftMargin: 16
        title: "回忆与互动"
    }
    SegmentedList {
        Layout.fillWidth: true

        FeatureRow {
            iconName: "photo_album"
            title: "情侣时光相册"
            subtitle: "把一起的瞬间存成时间线"
            onClicked: Navigator.show("CoupleMomentsPage")
        }
        FeatureRow {
            iconName: "movie"
            title: "一起看过的电影"
            subtitle: "共同观影记录"
            onClicked: Navigator.show("SharedTicketsPage", {listsMovies: true})
        }
        FeatureRow {
            iconName: "favorite"
            title: "共同收藏"
            subtitle: "共享的影片收藏夹"
            onClicked: Navigator.show("SharedTicketsPage", {listsMovies: false})
        }
    }
    SectionTitle {
        Layout.fillWidth: true
        Layout.topMargin: 12
        Layout.leftMargin: 16
        title: "排行与设置"
    }
    SegmentedList {
        Layout.fillWidth: true

        FeatureRow {
            iconName: "leaderboard"
            title: "情侣排行榜"
            subtitle: "看看谁最长久"
            onClicked: view.page.openRanking()
        }
        FeatureRow {
            iconName: "tune"
            title: "情侣设置"
            subtitle: "昵称、纪念日、隐私"
            enabled: !view.page.isBusy
            onClicked: view.page.openSettings()
        }
    }
}
