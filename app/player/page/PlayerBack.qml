import QtQuick
import Kivora.Core
import Kivora.Player

/// "Back" closes what lies over the film and leaves full screen before it leaves the page:
///
///     PlayerBack { route: page.route; player: film }
Item {
    id: back

    required property Route route
    required property VanteloVideoPlayer player

    Binding {
        target: back.route
        property: "holdsBack"
        value: back.player?.canEscape ?? false
    }
    Connections {
        target: back.route
        function onBackRequested() { back.player?.escape() }
    }
}
