import QtQuick
import QtQuick.Layouts
import Kivora.LibraryPages
import Kivora.Ui

/// "Do not believe the advertising in a video", until the person has closed it.
Item {
    id: root

    implicitHeight: notice.isShown ? box.implicitHeight : 0
    visible: notice.isShown

    VideoNotice { id: notice }

    SurfaceCard {
        id: box

        width: parent.width
        color: Theme.tertiaryContainer
        radius: Theme.radiusMedium
        padding: 12

        child: RowLayout {
            spacing: 12

            Icon {
                name: "warning_amber"
                color: Theme.onTertiaryContainer
            }
            ColumnLayout {
                spacing: 2

                AppText {
                    Layout.fillWidth: true
                    text: AppStrings.text("重要声明", "Important Notice")
                    font.pixelSize: 14
                    font.weight: Font.Bold
                    color: Theme.onTertiaryContainer
                }
                AppText {
                    Layout.fillWidth: true
                    text: AppStrings.text("请勿相信视频中的任何广告信息",
                                          "Do not trust any advertising information in the video.")
                    font.pixelSize: 12
                    wrapMode: Text.Wrap
                    color: Theme.onTertiaryContainer
                }
            }
        }
    }
    IconButton {
        anchors { horizontalCenter: box.right; verticalCenter: box.top; horizontalCenterOffset: -4; verticalCenterOffset: 4 }
        visible: notice.isClosable
        size: 28
        iconSize: 16
        kind: IconButton.Tonal
        iconName: "close"
        text: AppStrings.text("关闭", "Close")
        onClicked: notice.dismiss()
    }
}
