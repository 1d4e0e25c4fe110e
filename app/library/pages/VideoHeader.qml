import QtQuick
import QtQuick.Layouts
import Kivora.Core
import Kivora.LibraryPages
import Kivora.Ui

/// What the video is called, where one stopped, and what can be done with it.
ColumnLayout {
    id: header

    required property VideoDetailPage page

    spacing: 8

    AppText {
        Layout.fillWidth: true
        text: header.page.title
        font.pixelSize: 24
        font.weight: Font.Bold
        wrapMode: Text.Wrap
        maximumLineCount: 3
        Accessible.role: Accessible.Heading
    }
    AppText {
        Layout.fillWidth: true
        visible: header.page.episodes.length > 0
        text: "当前播放: " + header.page.currentEpisodeName
        font.pixelSize: 16
        font.weight: Font.Medium
        color: Theme.primary
    }
    RowLayout {
        visible: header.page.lastWatchedLine !== ""
        spacing: 6

        Icon {
            Layout.alignment: Qt.AlignTop
            name: "history"
            size: 18
        }
        AppText {
            Layout.fillWidth: true
            text: header.page.lastWatchedLine
            wrapMode: Text.Wrap
            maximumLineCount: 2
            color: Theme.onSurfaceVariant
        }
    }
    AppText {
        Layout.fillWidth: true
        visible: text !== ""
        text: header.page.subtitle
        font.pixelSize: 15
        wrapMode: Text.Wrap
        color: Theme.onSurfaceVariant
    }
    Flow {
        id: actions

        readonly property int shown: {
            let count = 0
            for (let index = 0; index < children.length; ++index)
                count += children[index].visible ? 1 : 0
            return count
        }

        Layout.fillWidth: true
        Layout.topMargin: 8
        // Evenly over the line as long as it is not a wide one.
        spacing: shown < 2 ? 0 : Math.max(0, Math.min(24, (width - shown * 72) / (shown - 1)))

        ActionCircle {
            visible: !header.page.isLocal
            isPrimary: true
            iconName: "add"
            text: AppStrings.text("创建房间", "Create Room")
            onClicked: header.page.createRoom()
        }
        ActionCircle {
            visible: !header.page.isLocal
            iconName: "input"
            text: AppStrings.text("导入房间", "Import Room")
            onClicked: header.page.importRoom()
        }
        ActionCircle {
            visible: Navigator.knows("ReviewComposerPage")
            iconName: "rate_review"
            text: AppStrings.text("发布影评", "Publish Review")
            onClicked: header.page.openReviewComposer()
        }
        ActionCircle {
            iconName: header.page.watched.isFavorite ? "favorite" : "favorite_border"
            iconColour: header.page.watched.isFavorite ? Theme.error : Theme.onSurfaceVariant
            text: header.page.watched.isFavorite ? AppStrings.text("已收藏", "Favorited") : AppStrings.text("收藏", "Favorite")
            onClicked: header.page.favor()
        }
        ActionCircle {
            visible: Navigator.knows("DownloadEpisodePicker") && !header.page.isLocal
            iconName: "download"
            text: AppStrings.text("下载", "Download")
            onClicked: header.page.downloadVideo()
        }
    }
}
