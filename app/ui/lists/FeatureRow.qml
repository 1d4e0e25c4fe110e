import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// A row that leads to a feature. Its child stands at the end, often a PillBadge; without one there is a
/// chevron.
TileInk {
    id: row

    default property alias trailing: end.data
    required property string title
    property string subtitle
    property string iconName
    property color iconColor: Theme.onPrimaryContainer
    property color iconGround: Theme.primaryContainer

    text: title
    Accessible.description: subtitle
    horizontalPadding: 16
    verticalPadding: 10
    implicitHeight: Math.max(52, implicitContentHeight + topPadding + bottomPadding)

    contentItem: RowLayout {
        spacing: 14

        Rectangle {
            visible: row.iconName !== ""
            implicitWidth: 38
            implicitHeight: 38
            radius: 11
            color: row.iconGround

            Icon {
                anchors.centerIn: parent
                name: row.iconName
                size: 20
                color: row.iconColor
            }
        }
        TileText {
            title: row.title
            titleSize: 15
            subtitle: row.subtitle
            subtitleSize: 13
            subtitleLines: 2
        }
        RowLayout {
            id: end

            visible: children.length > 0
        }
        Icon {
            visible: !end.visible
            name: "chevron_right"
        }
    }
}
