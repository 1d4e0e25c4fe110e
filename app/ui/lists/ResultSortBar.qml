import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T
import Kivora.Ui

/// Above search results: their order and how many there are.
T.Control {
    id: bar

    /// A PanSearchSort.
    required property int selected
    property int count: 0

    /// Also when the selected order is pressed again.
    signal chosen(int order)

    leftPadding: 20
    topPadding: 10
    rightPadding: 20
    bottomPadding: 6
    implicitWidth: implicitContentWidth + leftPadding + rightPadding
    implicitHeight: implicitContentHeight + topPadding + bottomPadding

    background: Item {
        Rectangle {
            anchors.bottom: parent.bottom
            width: parent.width
            height: 1
            color: Qt.alpha(Theme.outlineVariant, 0.5)
        }
    }
    contentItem: RowLayout {
        spacing: 8

        Repeater {
            model: ["默认", "浏览量", "更新时间"]

            TileInk {
                id: chip

                required property string modelData
                required property int index
                readonly property bool isSelected: index === bar.selected

                text: modelData
                horizontalPadding: 11
                verticalPadding: 4
                radius: 14
                Accessible.role: Accessible.RadioButton
                Accessible.checkable: true
                Accessible.checked: isSelected
                onClicked: bar.chosen(index)

                background: Rectangle {
                    radius: 14
                    color: chip.isSelected ? Theme.primaryContainer : "transparent"
                    border.width: chip.isSelected ? 0 : 1
                    border.color: Theme.outlineVariant

                    StateLayer {
                        control: chip
                        radius: 14
                        color: Theme.onSurface
                    }
                    FocusRing {
                        control: chip
                        radius: 17
                    }
                }

                AppText {
                    text: chip.text
                    font.pixelSize: 12
                    font.weight: chip.isSelected ? Font.Medium : Font.Normal
                    color: chip.isSelected ? Theme.onPrimaryContainer : Theme.onSurfaceVariant
                }
            }
        }
        AppText {
            Layout.fillWidth: true
            text: bar.count > 0 ? `共 ${bar.count} 条` : ""
            horizontalAlignment: Text.AlignRight
            font.pixelSize: 12
            color: Theme.onSurfaceVariant
        }
    }
}
