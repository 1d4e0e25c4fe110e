import QtQuick
import Kivora.Ui

/// Asks which part of a long season goes into a room. Closes with "first", "some" or "all".
AppDialog {
    id: view

    required property int episodeCount

    icon: "warning_amber"
    title: "剧集数量过多"
    preferredWidth: 480
    onAccepted: route.close("first")
    actions: [
        TextButton {
            text: "取消"
            onClicked: view.route.close()
        },
        TextButton {
            text: "使用全部剧集"
            onClicked: view.route.close("all")
        },
        TextButton {
            text: "选择特定剧集"
            onClicked: view.route.close("some")
        },
        FilledButton {
            text: "使用前10集"
            onClicked: view.accepted()
        }
    ]

    AppText {
        width: parent.width
        text: `当前季包含 ${view.episodeCount} 集，超过推荐的10集上限`
        wrapMode: Text.Wrap
    }
    AppText {
        width: parent.width
        text: "剧集过多可能导致房间加载缓慢或性能问题"
        color: Theme.onSurfaceVariant
        wrapMode: Text.Wrap
    }
}
