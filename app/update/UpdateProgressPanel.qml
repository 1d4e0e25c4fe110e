import QtQuick
import Kivora.Ui
import Kivora.Update

/// How far the download of a new version is, and what became of it.
SurfaceCard {
    id: panel

    required property UpdateSheet update

    readonly property bool isRunning: update.step === UpdateSheet.Downloading
    readonly property bool isCompleted: update.step === UpdateSheet.Completed
    readonly property bool hasFailed: update.step === UpdateSheet.Failed
    readonly property bool isRefused: update.step === UpdateSheet.NotTrusted
    readonly property bool isOver: hasFailed || isRefused
    readonly property Item answer: isOver ? overButton : null
    readonly property string percentage: (100 * update.progress).toFixed(1) + "%"
    readonly property color accent: isOver ? Theme.error : Theme.primary

    readonly property string title: hasFailed ? AppStrings.text("下载遇到问题", "The download ran into a problem")
                                  : isRefused ? AppStrings.text("未启动安装程序", "The installer was not started")
                                  : isCompleted ? AppStrings.text("准备安装新版", "Ready to install")
                                  : AppStrings.text("正在下载新版", "Downloading the new version")
    readonly property string advice: hasFailed ? AppStrings.text("请稍后重试或使用浏览器下载", "Try again later, or download it in the browser")
                                   : isRefused ? AppStrings.text("请确认来源后再自行安装", "Make sure where it comes from before you run it")
                                   : AppStrings.text("保持应用打开，马上就好", "Keep Kivora open, it will not take long")
    readonly property string status: {
        if (isOver)
            return update.failure
        if (isCompleted)
            return AppStrings.text("下载完成，正在启动安装程序，应用即将退出", "Done. Kivora closes and the installer starts")
        return update.progress > 0 ? AppStrings.text("已完成 " + percentage + "，正在校验下载内容", percentage + " done")
                                   : AppStrings.text("正在连接下载服务器", "Connecting")
    }

    Column {
        id: column

        spacing: 12

        Row {
            width: column.width
            spacing: 12

            Icon {
                id: icon
                anchors.verticalCenter: parent.verticalCenter
                name: panel.isOver ? "error" : panel.isCompleted ? "verified" : "download"
                color: panel.accent
            }
            Column {
                width: parent.width - icon.width - percent.width - 2 * parent.spacing
                AppText {
                    width: parent.width
                    text: panel.title
                    font: Theme.titleSmall
                }
                AppText {
                    width: parent.width
                    text: panel.advice
                    font: Theme.bodySmall
                    color: Theme.onSurfaceVariant
                    wrapMode: Text.Wrap
                }
            }
            AppText {
                id: percent
                anchors.verticalCenter: parent.verticalCenter
                text: panel.isOver ? "--" : panel.percentage
                font: Theme.titleMedium
                color: panel.accent
            }
        }

        Rectangle {
            width: column.width
            height: 12
            radius: 6
            color: Theme.surfaceContainerHighest
            Accessible.role: Accessible.ProgressBar
            Accessible.name: panel.status

            Rectangle {
                readonly property real share: panel.isOver ? 1 : panel.update.progress
                width: share > 0 ? Math.max(height, parent.width * share) : 0
                height: parent.height
                radius: parent.radius
                color: panel.accent
                Behavior on width { NumberAnimation { duration: Motion.duration(260); easing.type: Easing.OutCubic } }
            }
        }

        AppText {
            width: column.width
            text: panel.status
            font: Theme.bodySmall
            color: panel.isOver ? Theme.error : Theme.onSurfaceVariant
            wrapMode: Text.Wrap
            maximumLineCount: panel.isRefused ? 5 : 2
        }

        OutlinedButton {
            width: column.width
            visible: panel.isRunning
            text: AppStrings.text("取消下载", "Cancel")
            onClicked: panel.update.cancel()
        }
        FilledButton {
            id: overButton
            width: column.width
            visible: panel.isOver
            text: panel.update.isForced ? AppStrings.text("重试", "Try again") : AppStrings.text("知道了", "OK")
            onClicked: panel.update.isForced ? panel.update.retry() : panel.update.close()
        }
    }
}
