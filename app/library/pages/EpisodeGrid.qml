import QtQuick
import QtQuick.Layouts
import Kivora.LibraryPages
import Kivora.Ui

/// The episodes of a series, of which the one that plays is marked.
ColumnLayout {
    id: section

    required property VideoDetailPage page
    required property int columns
    /// The page that it is a part of.
    required property Flickable scroller

    /// The upper edge of the current episode's row, in this item.
    function currentRowY(): real {
        return grid.y + Math.floor(page.currentIndex / columns) * grid.view.cellHeight
    }

    spacing: 12

    AccentLabel {
        Layout.fillWidth: true
        label: AppStrings.text("选集", "Episodes") + " (" + section.page.episodes.length
               + AppStrings.text("集", " episodes") + ")"
    }
    AdaptiveGrid {
        id: grid

        Layout.fillWidth: true
        Layout.preferredHeight: implicitHeight
        minimumTileWidth: Math.floor((width + spacing) / section.columns) - spacing
        maximumColumns: section.columns
        tileAspectRatio: 1.8
        scroller: section.scroller
        model: section.page.episodes

        delegate: PressableCard {
            id: cell

            required property var modelData
            required property int index
            readonly property bool isCurrent: index === section.page.currentIndex

            width: GridView.view.tileWidth
            height: GridView.view.tileHeight
            padding: 4
            radius: 8
            pressedRadius: 8
            color: isCurrent ? Qt.alpha(Theme.primary, 0.12) : "transparent"
            accessibleName: modelData.name
            onClicked: section.page.playEpisode(index)

            child: Item {
                Rectangle {
                    anchors { fill: parent; margins: -cell.padding }
                    radius: 8
                    color: "transparent"
                    border.width: cell.isCurrent ? 2 : 1
                    border.color: cell.isCurrent ? Theme.primary : Theme.outlineVariant
                }
                AppText {
                    anchors.fill: parent
                    text: cell.modelData.name === "" ? "未命名" : cell.modelData.name
                    font.pixelSize: 13
                    font.weight: cell.isCurrent ? Font.Bold : Font.Normal
                    color: cell.isCurrent ? Theme.primary : Theme.textColor
                    wrapMode: Text.Wrap
                    maximumLineCount: 2
                    horizontalAlignment: Text.AlignHCenter
                    verticalAlignment: Text.AlignVCenter
                }
            }
        }
    }
}
