import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T
import Kivora.RoomMaking
import Kivora.Ui

/// The episodes of a film to choose from: a grid of names, or rows where there is more to say of each.
Column {
    id: root

    required property EpisodeChoice choice
    /// What it takes at most before it scrolls.
    property real listHeight: 320

    /// A GridView or a ListView. Not called "view": its bindings would take it for the page around it.
    readonly property var episodeView: place.item

    /// Leads who goes by keys to the episode that plays, else the first.
    function takeFocus(): void {
        const index = Math.max(0, choice.current)
        episodeView.positionViewAtIndex(index, ListView.Contain)
        const episode = episodeView.itemAtIndex(index)
        const stop = episode?.activeFocusOnTab ? episode : episode?.nextItemInFocusChain()
        stop?.forceActiveFocus(Qt.TabFocusReason)
    }

    spacing: 8

    RowLayout {
        width: parent.width

        AppText {
            Layout.fillWidth: true
            text: `已选 ${root.choice.chosen.length}/${root.choice.names.length} 集`
            color: root.choice.chosen.length > 0 ? Theme.onSurface : Theme.error
        }
        TextButton {
            text: root.choice.isAllChosen ? "取消全选" : "全选"
            onClicked: root.choice.isAllChosen ? root.choice.chooseNone() : root.choice.chooseAll()
        }
    }
    Loader {
        id: place

        width: parent.width
        sourceComponent: root.choice.details.length > 0 ? rows : grid
    }
    Component {
        id: grid
        EpisodeChoiceGrid {
            choice: root.choice
            mostHeight: root.listHeight
        }
    }
    Component {
        id: rows
        ListView {
            id: list

            height: Math.min(contentHeight, root.listHeight)
            model: root.choice.names
            clip: true
            boundsBehavior: Flickable.StopAtBounds
            T.ScrollBar.vertical: AppScrollBar {}

            delegate: ActionTile {
                id: row

                required property int index
                required property string modelData
                readonly property bool isChosen: root.choice.chosen.includes(index)

                width: list.width
                horizontalPadding: 8
                title: modelData || `第${index + 1}集`
                subtitle: root.choice.details[index] ?? ""
                Accessible.role: Accessible.CheckBox
                Accessible.checkable: true
                Accessible.checked: isChosen
                onClicked: root.choice.toggle(index)

                AppCheckBox {
                    checked: row.isChosen
                    focusPolicy: Qt.NoFocus
                    Accessible.ignored: true
                    onToggled: root.choice.toggle(row.index)
                }
            }
        }
    }
}
