import Kivora.Core
import Kivora.Ui

/// A row of a menu page that opens another page.
ChevronTile {
    id: tile

    /// By the name under which its feature added it to the Navigator.
    required property string page
    property var arguments: ({})

    onClicked: Navigator.show(page, tile.arguments)
}
