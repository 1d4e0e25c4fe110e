import QtQuick
import Kivora.QuarkBrowser
import Kivora.QuarkPieces
import Kivora.Ui

/// What the person may want to go on with; nothing when there is nothing.
Column {
    id: rail

    property real sideMargin: 16
    readonly property bool hasItems: watching.items.length > 0

    signal played(var entry)

    function reload(): void { watching.reload() }

    spacing: 10

    QuarkContinueWatching { id: watching }

    AppText {
        x: rail.sideMargin
        text: "继续看"
        font: Theme.titleMedium
        Accessible.role: Accessible.Heading
    }
    SideRow {
        width: rail.width
        height: 220
        sideMargin: rail.sideMargin
        model: watching.items
        delegate: QuarkContinueCard {
            required property var modelData

            item: modelData
            onClicked: rail.played(modelData.entry)
        }
    }
}
