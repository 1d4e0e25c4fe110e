import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T
import Kivora.Ui

/// Lets somebody pick some episodes of many. Closes with their positions, in order.
AppDialog {
    id: view

    required property var names
    required property int current
    property var chosen: names.map((name, index) => index === current)
    readonly property int count: chosen.filter(isChosen => isChosen).length

    title: "选择集数"
    preferredWidth: Window.width * 0.9
    canAccept: count > 0
    onAccepted: route.close(chosen.map((isChosen, index) => isChosen ? index : -1).filter(index => index >= 0))
    actions: [
        TextButton {
            text: AppStrings.text("取消", "Cancel")
            onClicked: view.route.close()
        },
        FilledButton {
            text: view.count > 40 ? "创建(选择过多)" : "创建"
            enabled: view.canAccept
            onClicked: view.accepted()
        }
    ]

    RowLayout {
        width: parent.width

        AppText {
            Layout.fillWidth: true
            text: `已选: ${view.count}/${view.names.length}集`
        }
        TextButton {
            text: "清除全部"
            onClicked: view.chosen = view.names.map(() => false)
        }
        TextButton {
            text: "全选"
            onClicked: view.chosen = view.names.map(() => true)
        }
    }
    GridView {
        id: grid

        width: parent.width
        height: Math.min(contentHeight, view.Window.height * 0.6 - 120)
        cellWidth: width / 4
        cellHeight: Math.min(72, cellWidth / 1.5)
        model: view.names
        clip: true
        boundsBehavior: Flickable.StopAtBounds
        T.ScrollBar.vertical: AppScrollBar {}

        delegate: Item {
            id: cell

            required property int index
            required property string modelData
            readonly property bool isChosen: view.chosen[index] ?? false

            width: grid.cellWidth
            height: grid.cellHeight

            TileInk {
                anchors { fill: parent; margins: 4 }
                radius: 12
                horizontalPadding: 8
                text: cell.modelData || "未命名"
                Accessible.checkable: true
                Accessible.checked: cell.isChosen
                onClicked: view.chosen = view.chosen.map((isChosen, index) => index === cell.index ? !isChosen : isChosen)

                Item {
                    Rectangle {
                        anchors { fill: parent; leftMargin: -8; rightMargin: -8 }
                        radius: 12
                        color: cell.isChosen ? Qt.alpha(Theme.primary, 0.12) : "transparent"
                        border.width: cell.isChosen ? 2 : 1
                        border.color: cell.isChosen ? Theme.primary : Theme.outlineVariant
                    }
                    RowLayout {
                        anchors.fill: parent
                        spacing: 4

                        Icon {
                            visible: cell.isChosen
                            name: "check_circle"
                            size: 16
                            color: Theme.primary
                        }
                        AppText {
                            Layout.fillWidth: true
                            text: cell.modelData || "未命名"
                            font.pixelSize: 12
                            font.weight: cell.isChosen ? Font.Bold : Font.Normal
                            horizontalAlignment: cell.isChosen ? Text.AlignLeft : Text.AlignHCenter
                            Accessible.ignored: true
                        }
                    }
                }
            }
        }
    }
}
