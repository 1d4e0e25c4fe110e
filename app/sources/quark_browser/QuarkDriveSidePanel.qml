import QtQuick
import Kivora.QuarkBrowser
import Kivora.QuarkPieces
import Kivora.Ui

/// Quick ways through the drive, beside the folder that is shown.
ScrollingBody {
    id: panel

    required property DriveFolder folder

    sideMargin: 12
    spacing: 2

    QuarkCapacityReading { id: reading }

    QuarkCapacityBar {
        width: parent.width
        capacity: reading.capacity
    }
    AppText {
        topPadding: 12
        bottomPadding: 4
        leftPadding: 12
        text: "文件夹"
        color: Theme.onSurfaceVariant
        font: Theme.labelLarge
        Accessible.role: Accessible.Heading
    }
    QuarkSidebarItem {
        width: parent.width
        iconName: "home"
        text: "网盘首页"
        isSelected: panel.folder.isRoot
        onClicked: panel.folder.goTo(0)
    }
    Repeater {
        model: panel.folder.topFolders
        delegate: QuarkSidebarItem {
            required property var modelData

            width: parent?.width ?? 0
            iconName: "folder"
            text: modelData.title
            count: modelData.itemCount
            isSelected: modelData.fid === panel.folder.topFolderId
            onClicked: panel.folder.goToTop(modelData)
        }
    }
}
