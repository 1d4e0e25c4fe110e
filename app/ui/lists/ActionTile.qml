import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// The everyday row of menus and settings. Its child stands at the end: a switch, a value, a chevron.
TileInk {
    id: tile

    default property alias trailing: end.data
    required property string title
    property string subtitle
    property string iconName
    property bool isIconOutlined: false

    text: title
    horizontalPadding: 16
    verticalPadding: 14
    Accessible.description: subtitle

    contentItem: RowLayout {
        spacing: 0

        Icon {
            visible: tile.iconName !== ""
            name: tile.iconName
            isOutlined: tile.isIconOutlined
            size: 20
            color: Theme.onSurfaceVariant
        }
        TileText {
            Layout.leftMargin: tile.iconName !== "" ? 14 : 20
            title: tile.title
            subtitle: tile.subtitle
        }
        RowLayout {
            id: end

            Layout.leftMargin: 8
            visible: children.length > 0
        }
    }
}
