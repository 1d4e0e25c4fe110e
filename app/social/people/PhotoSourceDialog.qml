import QtQuick
import Kivora.Ui

/// Asks where a picture is to come from. Closes with "gallery" or "camera".
AppDialog {
    id: dialog

    title: "选择图片来源"
    canAccept: false
    actions: TextButton {
        text: "取消"
        onClicked: dialog.route.close()
    }

    SegmentedList {
        width: parent.width

        ChevronTile {
            focus: true
            iconName: "photo_library"
            title: "从相册选择"
            onClicked: dialog.route.close("gallery")
        }
        ChevronTile {
            iconName: "photo_camera"
            title: "拍照"
            onClicked: dialog.route.close("camera")
        }
    }
}
