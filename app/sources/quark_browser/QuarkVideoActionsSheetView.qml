import QtQuick
import Kivora.Ui

/// What to do with a video of the library: closes with "play" or "folder".
SheetFrame {
    id: sheet

    property string name

    head: SheetHead { title: sheet.name }
    ActionTile {
        width: parent.width
        focus: true
        iconName: "play_arrow"
        title: "播放"
        onClicked: sheet.route.close("play")
    }
    ActionTile {
        width: parent.width
        iconName: "folder_open"
        title: "打开所在文件夹"
        onClicked: sheet.route.close("folder")
    }
    Item { width: 1; height: 16 }
}
