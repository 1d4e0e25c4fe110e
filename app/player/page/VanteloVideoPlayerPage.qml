import QtQuick
import Kivora.Core
import Kivora.Player
import Kivora.Ui

/// A video in a page of its own. The arguments of its route are the player's parameters.
AppPage {
    id: page

    hasBar: false
    isAlwaysDark: true
    background: PlayerColours.surface
    title: player.title

    VanteloVideoPlayer {
        id: player
        anchors.fill: parent
        topInset: DesktopWindow.topInset
        parameters: page.route?.arguments ?? ({})
        onBackPressed: page.route?.close()
    }
    // "Back" leaves full screen before it leaves the page.
    Binding {
        target: page.route
        property: "holdsBack"
        value: player.isFullscreen || player.overlay.isHelpShown
    }
    Connections {
        target: page.route
        function onBackRequested() { player.escape() }
    }
}
