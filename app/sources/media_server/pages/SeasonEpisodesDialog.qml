import QtQuick
import QtQuick.Layouts
import Kivora.Core
import Kivora.Ui

/// Lets somebody pick up to ten episodes. Closes with their positions, in the order in which they were picked.
AppDialog {
    id: view

    /// As EmbySeriesPage gives them.
    required property var episodes
    property var chosen: []

    function toggle(index: int): void {
        if (chosen.includes(index))
            chosen = chosen.filter(other => other !== index)
        else if (chosen.length >= 10)
            Notices.showSnackBar("最多只能选择10集")
        else
            chosen = [...chosen, index]
    }

    title: "选择要包含的剧集"
    preferredWidth: 480
    canAccept: chosen.length > 0
    onAccepted: route.close(chosen)
    actions: [
        TextButton {
            text: "取消"
            onClicked: view.route.close()
        },
        FilledButton {
            text: "确认选择"
            enabled: view.canAccept
            onClicked: view.accepted()
        }
    ]

    RowLayout {
        width: parent.width

        AppText {
            Layout.fillWidth: true
            text: `已选择: ${view.chosen.length}/10`
        }
        TextButton {
            text: "清除"
            onClicked: view.chosen = []
        }
        TextButton {
            text: "选择前10集"
            enabled: view.chosen.length < 10
            onClicked: view.chosen = view.episodes.slice(0, 10).map((episode, index) => index)
        }
    }
    Column {
        width: parent.width

        Repeater {
            model: view.episodes

            AppCheckBox {
                required property int index
                required property var modelData

                width: parent.width
                text: `${modelData.label} ${modelData.name}`
                checked: view.chosen.includes(index)
                onToggled: view.toggle(index)
            }
        }
    }
}
