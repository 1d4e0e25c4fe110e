import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T
import Kivora.QuarkPages
import Kivora.Ui

AppDialog {
    id: view

    property string videoTitle
    property string startFolderId
    property string startFolderName

    preferredWidth: Window.width > 640 ? 420 : Window.width * 0.88
    radius: 20
    canAccept: false

    QuarkSubtitlePicker {
        id: picker

        videoTitle: view.videoTitle
        startFolderId: view.startFolderId
        startFolderName: view.startFolderName
        onCloseRequested: answer => view.route.close(answer)
    }

    RowLayout {
        width: parent.width
        spacing: 4

        AppText {
            Layout.fillWidth: true
            text: "选择字幕"
            font: Theme.titleLarge
            Accessible.role: Accessible.Heading
        }
        IconButton {
            iconName: "filter_alt"
            isOutlined: !picker.showsAllFiles
            text: picker.showsAllFiles ? "只显示字幕" : "显示全部文件"
            onClicked: picker.toggleShowAll()
        }
        IconButton {
            iconName: "close"
            text: "关闭"
            onClicked: view.route.back()
        }
    }
    PathBar {
        width: parent.width
        names: picker.path
        onOpened: index => picker.goToCrumb(index)
    }
    Item {
        width: parent.width
        height: Math.max(180, Math.min(480, view.Window.height - 280))

        ProgressRing {
            anchors.centerIn: parent
            visible: picker.isLoading
        }
        EmptyStateView {
            anchors.fill: parent
            visible: !picker.isLoading && list.count === 0
            isCompact: true
            iconName: picker.problem !== "" ? "cloud_off" : "subtitles_off"
            title: picker.problem || (picker.showsAllFiles ? "该目录为空" : "该目录没有字幕文件")
            message: picker.problem === "" && !picker.showsAllFiles ? "点右上角可显示全部文件" : ""

            TextButton {
                visible: picker.problem !== ""
                text: "重试"
                onClicked: picker.reload()
            }
        }
        ListView {
            id: list

            anchors.fill: parent
            visible: !picker.isLoading
            enabled: !picker.isResolving
            model: picker.rows
            clip: true
            focus: true
            boundsBehavior: Flickable.StopAtBounds
            T.ScrollBar.vertical: AppScrollBar {}

            delegate: TileInk {
                id: tile

                required property int index
                required property var modelData

                width: ListView.view.width
                radius: 12
                horizontalPadding: 10
                verticalPadding: 9
                text: modelData.name || "未命名"
                Accessible.description: modelData.note
                onClicked: picker.choose(index)

                data: Rectangle {
                    anchors.fill: parent
                    z: -1
                    visible: tile.modelData.isMatch
                    radius: 12
                    color: Qt.alpha(Theme.primary, 0.28)
                }
                contentItem: RowLayout {
                    spacing: 12

                    Icon {
                        name: tile.modelData.isFolder ? "folder"
                            : tile.modelData.isSubtitle ? "subtitles" : "insert_drive_file"
                        color: tile.modelData.isFolder ? Theme.primary : Theme.onSurfaceVariant
                    }
                    ColumnLayout {
                        Layout.fillWidth: true
                        spacing: 1

                        AppText {
                            Layout.fillWidth: true
                            text: tile.text
                            font.pixelSize: 14
                            font.weight: tile.modelData.isFolder ? Font.DemiBold : Font.Normal
                        }
                        AppText {
                            Layout.fillWidth: true
                            visible: text !== ""
                            text: tile.modelData.note
                            color: Theme.onSurfaceVariant
                            font.pixelSize: 12
                        }
                    }
                    Icon {
                        visible: tile.modelData.isFolder || tile.modelData.isSubtitle
                        name: tile.modelData.isFolder ? "chevron_right" : "check_circle"
                        isOutlined: true
                        size: 20
                        color: Theme.onSurfaceVariant
                    }
                }
            }
        }
        Rectangle {
            anchors.fill: parent
            visible: picker.isResolving
            radius: 12
            color: Qt.alpha("black", 0.35)

            ProgressRing { anchors.centerIn: parent }
        }
    }
}
