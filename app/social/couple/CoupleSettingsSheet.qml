import QtQuick
import Kivora.Ui

/// What can be set about a couple. Closes with "nickname", "anniversary", "ranking" or "break up".
SheetFrame {
    id: sheet

    required property bool isRanked

    heightFactor: 0.6
    Accessible.name: "情侣设置"
    head: SheetHead {
        title: "情侣设置"
    }

    SegmentedList {
        x: 16
        width: sheet.width - 32
        bottomPadding: 24

        FeatureRow {
            focus: true
            iconName: "edit"
            title: "编辑昵称"
            subtitle: "设置对方的昵称"
            onClicked: sheet.route.close("nickname")
        }
        FeatureRow {
            iconName: "event"
            title: "设置纪念日"
            subtitle: "记录你们在一起的日子"
            onClicked: sheet.route.close("anniversary")
        }
        FeatureRow {
            iconName: "leaderboard"
            title: "排行榜显示"
            subtitle: sheet.isRanked ? "当前显示在排行榜中" : "当前不显示在排行榜中"
            Accessible.role: Accessible.CheckBox
            Accessible.checkable: true
            Accessible.checked: sheet.isRanked
            onClicked: sheet.route.close("ranking")

            AppSwitch {
                checked: sheet.isRanked
                focusPolicy: Qt.NoFocus
                Accessible.ignored: true
                onToggled: sheet.route.close("ranking")
            }
        }
        FeatureRow {
            iconName: "heart_broken"
            iconColor: Theme.error
            iconGround: Qt.alpha(Theme.error, 0.14)
            title: "解除绑定"
            subtitle: "结束情侣关系"
            onClicked: sheet.route.close("break up")
        }
    }
}
