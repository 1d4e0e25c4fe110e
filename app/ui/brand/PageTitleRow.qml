import QtQuick
import Kivora.Ui

/// The head of a top-level page: its title, or an item in its place, and the page's actions.
///
///     PageTitleRow {
///         titleItem: HomeWordmark {}
///         IconButton { iconName: "search"; text: AppStrings.text("搜索", "Search") }
///     }
Item {
    id: root

    property string title
    property Item titleItem: null
    default property alias actions: actionRow.data

    implicitHeight: DesktopWindow.topInset + 16
                    + Math.max(actionRow.height, heading.implicitHeight, titleItem?.height ?? 0)
    onTitleItemChanged: {
        if (titleItem)
            titleItem.parent = place;
    }

    Item {
        id: place
        anchors {
            left: parent.left; leftMargin: 20
            right: actionRow.left; rightMargin: 8
            top: parent.top; topMargin: DesktopWindow.topInset + 10
            bottom: parent.bottom; bottomMargin: 6
        }

        AppText {
            id: heading
            anchors.verticalCenter: parent.verticalCenter
            width: parent.width
            visible: !root.titleItem
            text: root.title
            color: Theme.textColor
            font.pixelSize: 24
            font.weight: Font.DemiBold
            Accessible.role: Accessible.Heading
        }
        Binding {
            target: root.titleItem
            property: "y"
            value: root.titleItem ? (place.height - root.titleItem.height) / 2 : 0
            when: root.titleItem
        }
    }
    Row {
        id: actionRow
        anchors { right: parent.right; rightMargin: 8; verticalCenter: place.verticalCenter }
    }
}
