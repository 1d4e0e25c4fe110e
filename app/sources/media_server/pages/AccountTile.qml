import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// An account on a media server, with the server's logo; its children stand at the end.
TileInk {
    id: tile

    /// As EmbyAccountsPage gives it.
    required property var account
    default property alias trailing: end.data

    text: account.name
    horizontalPadding: 16
    verticalPadding: 14
    Accessible.description: account.username

    contentItem: RowLayout {
        spacing: 16

        ServerLogo { source: tile.account.logo }
        TileText {
            title: tile.account.name
            subtitle: tile.account.username + " · " + tile.account.server
        }
        RowLayout { id: end }
    }
}
