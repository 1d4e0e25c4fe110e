import QtQuick
import QtQuick.Templates as T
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
    ListView {
        id: list

        readonly property real tileWidth: row.isWide ? 232 : 132

        width: row.width
        height: tileWidth / (row.isWide ? 16 / 9 : 2 / 3) + 48
        leftMargin: row.sideMargin
        rightMargin: row.sideMargin
        orientation: ListView.Horizontal
        spacing: 12
        model: row.cards
        boundsBehavior: Flickable.StopAtBounds
        Accessible.role: Accessible.List
        Accessible.name: row.title
        T.ScrollBar.horizontal: AppScrollBar {}
        // Margins alone would leave the first card under the edge.
        Component.onCompleted: positionViewAtBeginning()
        onModelChanged: positionViewAtBeginning()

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
