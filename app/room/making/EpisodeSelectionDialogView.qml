import QtQuick
import QtQuick.Layouts
import Kivora.RoomMaking
import Kivora.Ui

/// Lets somebody pick some episodes of many. Closes with their positions, in order.
AppDialog {
    id: view

    required property var names
    required property int current

    title: "选择集数"
    preferredWidth: Window.width * 0.9
    canAccept: choice.chosen.length > 0
    onAccepted: route.close(choice.chosen)
    actions: [
        TextButton {
            text: AppStrings.text("取消", "Cancel")
            onClicked: view.route.close()
        },
        FilledButton {
            text: choice.chosen.length > 40 ? "创建(选择过多)" : "创建"
            enabled: view.canAccept
            onClicked: view.accepted()
        }
    ]

    EpisodeChoice {
        id: choice

        names: view.names
        current: view.current
        chosen: [view.current]
    }
    RowLayout {
        width: parent.width

        AppText {
            Layout.fillWidth: true
            text: `已选: ${choice.chosen.length}/${view.names.length}集`
        }
        TextButton {
            text: "清除全部"
            onClicked: choice.chooseNone()
        }
        TextButton {
            text: "全选"
            onClicked: choice.chooseAll()
        }
    }
    EpisodeChoiceGrid {
        width: parent.width
        choice: choice
        mostHeight: view.Window.height * 0.6 - 120
    }
}
