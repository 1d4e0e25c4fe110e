import QtQuick
import Kivora.Ui

/// What to do with the videos of a folder: closes with "create" or "append".
SheetFrame {
    id: sheet

    property string name

    head: SheetHead { title: sheet.name || "未命名文件夹" }
    ActionTile {
        width: parent.width
        focus: true
        iconName: "video_call"
        title: "创建房间"
        subtitle: "使用该文件夹下的视频创建新房间"
        onClicked: sheet.route.close("create")
    }
    ActionTile {
        width: parent.width
        iconName: "add_to_queue"
        title: "导入到房间"
        subtitle: "追加到已有房间播放列表"
        onClicked: sheet.route.close("append")
    }
    Item { width: 1; height: 16 }
}
