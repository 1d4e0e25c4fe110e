import QtQuick
import Kivora.Core
import Kivora.Ui

Section {
    id: root
    title: AppStrings.text("等待与状态", "Waiting and live")

    Sample {
        label: "LoadingSpinner"
        LoadingSpinner {}
        LoadingSpinner { size: 44; color: Theme.tertiary }
        LoadingSpinner { size: 96 }
    }
    Sample {
        label: "MorphingShape"
        Repeater {
            model: 7
            MorphingShape {
                required property int index
                width: 40
                height: 40
                color: Theme.primary
                progress: index / 7
            }
        }
    }
    Sample {
        label: AppStrings.text("变形途中", "On the way")
        Repeater {
            model: 7
            MorphingShape {
                required property int index
                width: 40
                height: 40
                color: Theme.secondary
                progress: (index + 0.17) / 7
            }
        }
    }
    Sample {
        label: "SkeletonShimmer"
        SkeletonShimmer {
            width: 320
            height: 96
            Row {
                spacing: 12
                SkeletonBlock { width: 72; height: 96; cornerRadius: 12 }
                Column {
                    spacing: 10
                    SkeletonBlock { width: 200; height: 14 }
                    SkeletonBlock { width: 236; height: 12 }
                    SkeletonBlock { width: 160; height: 12 }
                    Row {
                        spacing: 8
                        SkeletonBlock { width: 60; height: 14 }
                        SkeletonBlock { width: 60; height: 14 }
                    }
                }
            }
        }
    }
    Sample {
        label: "WaveBarsIndicator, PulsingDot, FavoriteHeartIcon"
        WaveBarsIndicator { size: 30 }
        PulsingDot { anchors.verticalCenter: parent.verticalCenter }
        PulsingDot { color: Theme.error; anchors.verticalCenter: parent.verticalCenter }
        FavoriteHeartIcon { anchors.verticalCenter: parent.verticalCenter }
        FavoriteHeartIcon { isOn: true; anchors.verticalCenter: parent.verticalCenter }
        IconButton {
            anchors.verticalCenter: parent.verticalCenter
            text: AppStrings.text("收藏", "Favourite")
            onClicked: heart.isOn = !heart.isOn
            FavoriteHeartIcon { id: heart; anchors.centerIn: parent }
        }
    }
    Sample {
        label: "LoadingAnimationView"
        Rectangle {
            width: 260
            height: 220
            radius: Theme.radiusLarge
            color: "black"
            LoadingAnimationView { anchors.centerIn: parent }
        }
    }
    Repeater {
        model: [
            [SnackTone.success, AppStrings.text("已连接到客厅电视", "Connected to the living room")],
            [SnackTone.warning,
             AppStrings.text("电视的网络不稳定，画面可能会停顿。换一个离路由器近一些的位置试试，或者把清晰度调低一档。",
                             "The TV's network is unstable, so the picture may pause. Try a place closer to the "
                             + "router, or a lower quality.")],
            [SnackTone.error, AppStrings.text("投屏失败：设备没有回应", "Casting failed: the device does not answer")]
        ]
        Item {
            required property var modelData
            width: Math.min(root.width, 420)
            height: 84
            StatusBanner { tone: parent.modelData[0]; message: parent.modelData[1] }
        }
    }
    ProblemCard {
        width: Math.min(root.width, 420)
        text: AppStrings.text("解析失败，请稍后重试", "That did not work. Try again later")
        onDismissed: text = ""
    }
}
