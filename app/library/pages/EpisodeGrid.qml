import QtQuick
import QtQuick.Layouts
import Kivora.LibraryPages
import Kivora.Ui

/// The episodes of a series, of which the one that plays is marked.
ColumnLayout {
    id: section

    required property VideoDetailPage page
    required property int columns

    /// The upper edge of the current episode's row, in this item.
    function currentRowY(): real {
        return grid.y + Math.floor(page.currentIndex / columns) * (grid.cellHeight + grid.spacing)
    }

    spacing: 12

    AccentLabel {
        Layout.fillWidth: true
        label: AppStrings.text("选集", "Episodes") + " (" + section.page.episodes.length
               + AppStrings.text("集", " episodes") + ")"
    }
    Grid {
        id: grid

        readonly property real cellWidth: (section.width - (columns - 1) * spacing) / columns
        readonly property real cellHeight: cellWidth / 1.8

        Layout.fillWidth: true
        Layout.preferredHeight: implicitHeight
        columns: section.columns
        spacing: 8

        Repeater {
            model: section.page.episodes

            PressableCard {
                id: cell

                required property var modelData
                required property int index
                readonly property bool isCurrent: index === section.page.currentIndex

                width: grid.cellWidth
                height: grid.cellHeight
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
}
