import QtQuick
import Kivora.Core
import Kivora.Player
import Kivora.VideoPage

/// The library hears where the film is, so that it goes on there the next time:
///
///     NotesPlace { route: page.route; player: film; watched: page.watched }
Item {
    id: notes

    required property Route route
    required property VanteloVideoPlayer player
    required property WatchedVideo watched

    Connections {
        target: notes.player
        function onPositionChanged(position) { notes.watched?.notePosition(position, notes.player.duration) }
        function onPlayingChanged(isPlaying) {
            if (!isPlaying)
                notes.watched?.savePlace()
        }
    }
    Connections {
        target: notes.route
        function onIsClosingChanged() { notes.watched?.savePlace() }
    }
}
