import QtQuick
import Kivora.Core
import Kivora.Player
import Kivora.Ui

/// A video in a page of its own.
AppPage {
    id: page

    /// The player's parameters by their names.
    required property var video
    readonly property alias player: player

    hasBar: false
    isAlwaysDark: true
    background: PlayerColours.surface
    title: player.title

    VanteloVideoPlayer {
        id: player
        anchors.fill: parent
        topInset: DesktopWindow.topInset
        parameters: page.video
        onBackPressed: page.route?.close()
    }
    PlayerBack {
        route: page.route
        player: player
    }
}
