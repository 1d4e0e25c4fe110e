import QtQuick
import Kivora.Ui

/// Films beside each other under their heading; not there while it has none:
///
///     MediaRow { title: "最新添加"; cards: section.cards; onChosen: card => page.open(card) }
Column {
    id: row

    required property string title
    required property var cards
    /// Pictures as of a film's scene, not posters.
    property bool isWide: false
    /// The page's margin, which the row scrolls through.
    property real sideMargin: 0

    signal chosen(var card)

    visible: cards.length > 0
    spacing: 12

    AccentLabel {
        x: row.sideMargin
        width: row.width - 2 * row.sideMargin
        label: row.title
    }
    SideRow {
        id: list

        readonly property real tileWidth: row.isWide ? 232 : 132

        width: row.width
        height: tileWidth / (row.isWide ? 16 / 9 : 2 / 3) + 48
        sideMargin: row.sideMargin
        model: row.cards
        Accessible.name: row.title

        delegate: PosterCard {
            required property var modelData

            width: list.tileWidth
            coverRatio: row.isWide ? 16 / 9 : 2 / 3
            title: modelData.title
            subtitle: modelData.subtitle
            cover: modelData.cover
            badge: modelData.badge
            progress: modelData.progress
            iconName: modelData.iconName
            onClicked: row.chosen(modelData)
        }
    }
}
