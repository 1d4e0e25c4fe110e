import QtQuick
import Kivora.Ui

/// What to do with a video that was found. Closes with "play", "create" or "import".
SheetFrame {
    id: view

    Accessible.name: "播放"

    Column {
        x: 20
        width: view.width - 40
        bottomPadding: 12

        Repeater {
            model: [
                { answer: "play", iconName: "play_circle", title: "使用播放器", subtitle: "全屏播放视频" },
                { answer: "create", iconName: "group_add", title: "创建观影房间", subtitle: "邀请好友一起看" },
                { answer: "import", iconName: "playlist_add", title: "导入到房间", subtitle: "将视频添加到现有房间" }
            ]

            SourceOptionRow {
                required property var modelData
                required property int index

                width: parent.width
                focus: index === 0
                iconName: modelData.iconName
                title: modelData.title
                subtitle: modelData.subtitle
                onClicked: view.route.close(modelData.answer)
            }
        }
    }
}
