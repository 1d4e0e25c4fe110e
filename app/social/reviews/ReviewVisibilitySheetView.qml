import QtQuick
import Kivora.Ui

/// Asks who may see a review. Closes with "private", "friends" or "public".
SheetFrame {
    id: view

    required property string chosen

    Accessible.name: "谁可以看到这条影评"
    head: SheetHead { title: "谁可以看到这条影评" }
    // A list, for its arrow keys.
    content: ListView {
        x: 16
        width: view.width - 32
        height: contentHeight + 24
        focus: true
        interactive: false
        keyNavigationEnabled: true
        model: [{ name: "private", iconName: "lock", label: "仅自己可见" },
                { name: "friends", iconName: "people", label: "朋友圈" },
                { name: "public", iconName: "public", label: "公开" }]
        currentIndex: model.findIndex(option => option.name === view.chosen)
        delegate: ActionTile {
            id: option

            required property var modelData
            readonly property bool isChosen: modelData.name === view.chosen

            width: ListView.view.width
            radius: 12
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
