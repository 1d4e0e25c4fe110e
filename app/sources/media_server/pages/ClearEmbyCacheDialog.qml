import QtQuick
import Kivora.Core
import Kivora.MediaServer
import Kivora.Ui

/// Asks before what the media server has answered is forgotten.
AppDialog {
    id: view

    title: AppStrings.text("清除缓存", "Clear Cache")
    onAccepted: {
        EmbyProvider.clearCache()
        route.close()
        Notices.showSnackBar(AppStrings.text("缓存已清除", "Cache cleared"))
    }
    actions: [
        TextButton {
            text: AppStrings.text("取消", "Cancel")
            onClicked: view.route.close()
        },
        FilledButton {
            text: AppStrings.text("确认", "Confirm")
            onClicked: view.accepted()
        }
    ]

    AppText {
        width: parent.width
        text: AppStrings.text("确定要清除所有 Emby 缓存数据吗？", "Are you sure you want to clear all Emby cache data?")
        color: Theme.onSurfaceVariant
        wrapMode: Text.Wrap
    }
}
