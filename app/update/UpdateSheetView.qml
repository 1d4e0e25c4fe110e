import QtQuick
import Kivora.Core
import Kivora.Ui
import Kivora.Update

/// Offers a new version: what is new in it, and the ways to get it, to wait or to pass it over.
SheetFrame {
    id: view

    required property string version
    required property string downloadUrl
    property string notes
    property bool isForced: false
    readonly property bool isIdle: sheet.step === UpdateSheet.Offered
    /// What Enter presses: the button that it pressed last may be gone. Not one that stops a download.
    readonly property Item answer: isIdle ? mainButton : progressPanel.answer

    heightFactor: 1
    hasHandle: false
    // Only its own buttons and Esc close it, not a click beside it.
    Component.onCompleted: route.holdsBack = true
    onAnswerChanged: answer?.forceActiveFocus()
    Keys.onEscapePressed: sheet.close()
    Accessible.name: header.title

    UpdateSheet {
        id: sheet
        version: view.version
        downloadUrl: view.downloadUrl
        isForced: view.isForced
        onDone: view.route.close(true)
    }

    head: Item {
        id: header

        readonly property string title: sheet.isForced ? AppStrings.text("重要更新", "Important update")
                                                        : AppStrings.text("发现新版本", "A new version is here")
        x: 24
        width: view.width - 2 * x
        height: 56

        ShapedIcon {
            id: badge
            anchors.verticalCenter: parent.verticalCenter
            size: 48
            iconName: sheet.isForced ? "new_releases" : "system_update_alt"
            background: sheet.isForced ? Qt.alpha(Tones.urgent, 0.16) : Theme.primaryContainer
            foreground: sheet.isForced ? Tones.urgent : Theme.onPrimaryContainer
        }
        AppText {
            anchors { left: badge.right; leftMargin: 16; right: closeButton.left; verticalCenter: parent.verticalCenter }
            text: header.title
            font: Theme.titleLarge
            Accessible.role: Accessible.Heading
        }
        IconButton {
            id: closeButton
            anchors { right: parent.right; rightMargin: -8; verticalCenter: parent.verticalCenter }
            visible: sheet.isOptional
            enabled: sheet.canClose
            iconName: "close"
            text: AppStrings.text("关闭", "Close")
            onClicked: sheet.close()
        }
    }

    Column {
        id: content

        x: 24
        width: view.width - 2 * x
        topPadding: 12

        AppText {
            text: AppStrings.text("最新版本", "Latest version")
            font: Theme.bodySmall
            color: Theme.onSurfaceVariant
        }
        AppText {
            width: content.width
            text: sheet.version
            font.pixelSize: 32
            font.weight: Font.Bold
        }
        Item { width: 1; height: 16 }
        AppText {
            text: AppStrings.text("更新内容", "What is new")
            font: Theme.titleSmall
        }
        Item { width: 1; height: 8 }
        MarkdownTextView {
            width: content.width
            text: view.notes
        }
    }

    foot: Column {
        id: actions

        x: 24
        width: view.width - 2 * x
        topPadding: 16
        bottomPadding: 20
        spacing: 8

        FilledButton {
            id: mainButton
            width: parent.width
            height: 52
            visible: view.isIdle
            iconName: "system_update_alt"
            text: sheet.hasInstaller ? AppStrings.text("安装已下载版本", "Install the downloaded version")
                                      : AppStrings.text("立即更新", "Update now")
            onClicked: sheet.install()
        }
        OutlinedButton {
            width: parent.width
            height: 48
            visible: view.isIdle
            iconName: "open_in_browser"
            text: AppStrings.text("浏览器下载", "Download in the browser")
            onClicked: sheet.openInBrowser()
        }
        UpdateProgressPanel {
            id: progressPanel
            width: parent.width
            visible: !view.isIdle
            update: sheet
        }
        Row {
            anchors.horizontalCenter: parent.horizontalCenter
            visible: view.isIdle && sheet.isOptional
            spacing: 8

            TextButton {
                text: AppStrings.text("暂不更新", "Not now")
                onClicked: sheet.close()
            }
            Rectangle {
                anchors.verticalCenter: parent.verticalCenter
                visible: !sheet.isForced
                width: 1
                height: 16
                color: Theme.outlineVariant
            }
            TextButton {
                visible: !sheet.isForced
                text: AppStrings.text("跳过此版本", "Skip this version")
                onClicked: sheet.skipVersion()
            }
        }
    }
}
