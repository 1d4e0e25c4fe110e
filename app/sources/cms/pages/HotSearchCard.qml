import QtQuick
import QtQuick.Layouts
import Kivora.Cms
import Kivora.Ui

/// A few words that many people search for.
Column {
    id: card

    required property HotSearches hotSearches

    signal chosen(string word)

    spacing: 8

    AccentLabel {
        width: parent.width
        label: "搜索推荐"
    }
    SurfaceCard {
        width: parent.width

        ColumnLayout {
            spacing: 8

            RowLayout {
                spacing: 12

                ShapedIcon {
                    iconName: "movie"
                    size: 36
                }
                AppText {
                    Layout.fillWidth: true
                    text: "热门推荐"
                    font: Theme.titleSmall
                }
                IconButton {
                    readonly property bool takesQuickClicks: true

                    iconName: "refresh"
                    text: "换一批"
                    onClicked: card.hotSearches.refresh()
                }
            }
            Flow {
                Layout.fillWidth: true
                spacing: 8

                Repeater {
                    model: card.hotSearches.shown

                    AssistChip {
                        required property string modelData

                        iconName: "play_arrow"
                        text: modelData
                        onClicked: card.chosen(modelData)
                    }
                }
            }
        }
    }
}
