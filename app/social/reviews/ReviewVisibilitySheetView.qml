import QtQuick
import Kivora.Ui

/// Asks who may see a review. Closes with "private", "friends" or "public".
SheetFrame {
    id: view

    required property string chosen

    Accessible.name: "谁可以看到这条影评"
    head: SheetHead { title: "谁可以看到这条影评" }
    content: Column {
        x: 16
        width: view.width - 32
        bottomPadding: 24

        Repeater {
            model: [{ name: "private", iconName: "lock", label: "仅自己可见" },
                    { name: "friends", iconName: "people", label: "朋友圈" },
                    { name: "public", iconName: "public", label: "公开" }]

            ActionTile {
                id: option

                required property var modelData
                readonly property bool isChosen: modelData.name === view.chosen

                width: parent.width
                radius: 12
                focus: isChosen
                iconName: modelData.iconName
                title: modelData.label
                onClicked: view.route.close(modelData.name)

                Icon {
                    visible: option.isChosen
                    name: "check"
                    color: Theme.primary
                }
            }
        }
    }
}
