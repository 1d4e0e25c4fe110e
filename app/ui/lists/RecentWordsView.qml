import QtQuick
import Kivora.Core
import Kivora.Ui

/// What was searched for before, to search for it again; there only when there is something.
///
///     RecentWordsView {
///         width: parent.width
///         recent: page.recent
///         onChosen: word => field.searchFor(word)
///     }
///
/// "Clear" empties the list at once. A page that asks first gives `clear` a function of its own.
Column {
    id: view

    required property RecentWords recent
    property string title: "搜索历史"
    property string clearLabel: "清空"
    property bool canRemove: true
    property var clear: () => recent.clear()

    signal chosen(string word)

    visible: recent.words.length > 0
    spacing: 8

    AccentLabel {
        width: parent.width
        label: view.title

        TextButton {
            text: view.clearLabel
            onClicked: view.clear()
        }
    }
    Flow {
        width: parent.width
        spacing: 8

        Repeater {
            model: view.recent.words

            Loader {
                id: place

                required property string modelData

                width: Math.min(item?.implicitWidth ?? 0, view.width)
                sourceComponent: view.canRemove ? removable : plain

                Component {
                    id: removable

                    InputChip {
                        iconName: "history"
                        text: place.modelData
                        onClicked: view.chosen(place.modelData)
                        onRemoved: view.recent.remove(place.modelData)
                    }
                }
                Component {
                    id: plain

                    AssistChip {
                        iconName: "history"
                        text: place.modelData
                        onClicked: view.chosen(place.modelData)
                    }
                }
            }
        }
    }
}
