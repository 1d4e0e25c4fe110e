import QtQuick
import Kivora.Ui

/// The window's own title bar: its buttons, and the rest of the width to drag it by.
Item {
    id: bar

    /// Drawn for a dark page below it, whatever the theme.
    property bool isOnDark: Theme.isDark
    /// Below the buttons, where they would lie on a picture.
    property color ground: "transparent"

    height: DesktopWindow.topInset
    visible: height > 0

    // Rounded where it ends in the picture.
    Item {
        width: buttons.width
        height: buttons.height
        clip: true

        Rectangle {
            x: -radius
            y: -radius
            width: parent.width + radius
            height: parent.height + radius
            radius: Theme.radiusMedium
            color: bar.ground
        }
    }
    Row {
        id: buttons

        CaptionButton {
            icon: "close"
            label: AppStrings.text("关闭", "Close")
            isOnDark: bar.isOnDark
            hoverColour: Theme.error
            hoverIconColour: Theme.onError
            onClicked: DesktopWindow.close()
        }
        CaptionButton {
            icon: "remove"
            label: AppStrings.text("最小化", "Minimize")
            isOnDark: bar.isOnDark
            onClicked: DesktopWindow.minimize()
        }
        CaptionButton {
            visible: !DesktopWindow.isMini
            icon: DesktopWindow.isMaximized ? "filter_none" : "crop_square"
            label: DesktopWindow.isMaximized ? AppStrings.text("还原", "Restore") : AppStrings.text("最大化", "Maximize")
            isOnDark: bar.isOnDark
            onClicked: DesktopWindow.toggleMaximized()
        }
    }

    MouseArea {
        property point pressedAt

        anchors { left: buttons.right; right: parent.right; top: parent.top; bottom: parent.bottom }
        acceptedButtons: Qt.LeftButton | Qt.RightButton
        onPressed: mouse => pressedAt = Qt.point(mouse.x, mouse.y)
        // Moving starts with the drag: from the press on, the system would keep the double click.
        onPositionChanged: mouse => {
            if ((mouse.buttons & Qt.LeftButton)
                    && Math.abs(mouse.x - pressedAt.x) + Math.abs(mouse.y - pressedAt.y) > 6)
                DesktopWindow.startMove()
        }
        onDoubleClicked: mouse => {
            if (mouse.button === Qt.LeftButton)
                DesktopWindow.toggleMaximized()
        }
        onClicked: mouse => {
            if (mouse.button === Qt.RightButton)
                DesktopWindow.showSystemMenu(mapToItem(null, mouse.x, mouse.y))
        }
    }
}
