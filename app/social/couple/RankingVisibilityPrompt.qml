import QtQuick
import Kivora.Ui

/// Tells a couple that others do not see it in the ranking. Closes with what to do about that.
AppDialog {
    id: dialog

    function answer(isShown: bool) {
        route.close({ isShown, isLastTime: lastTime.checked })
    }

    icon: "leaderboard"
    title: "排行榜提示"
    canAccept: false
    actions: [
        TextButton {
            focus: true
            text: "直接查看"
            onClicked: dialog.answer(false)
        },
        FilledButton {
            text: "开启显示"
            onClicked: dialog.answer(true)
        }
    ]

    ShapedIcon {
        anchors.horizontalCenter: parent.horizontalCenter
        iconName: "visibility_off"
        size: 72
        iconSize: 30
    }
    AppText {
        width: parent.width
        text: "你们的情侣关系未显示在排行榜中"
        font: Theme.titleSmall
        wrapMode: Text.Wrap
        horizontalAlignment: Text.AlignHCenter
    }
    AppText {
        width: parent.width
        text: "开启排行榜显示后，其他用户可以看到你们的情侣关系和在一起的天数。你可以随时在情侣设置中修改此选项。"
        color: Theme.onSurfaceVariant
        wrapMode: Text.Wrap
    }
    AppCheckBox {
        id: lastTime

        text: "不再显示此提示"
    }
}
