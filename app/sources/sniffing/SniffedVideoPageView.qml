import Kivora.Player
import Kivora.VideoPage

/// One of the videos that were found, over the whole window.
VanteloVideoPlayerPage {
    id: view

    required property WatchedVideo watched

    NotesPlace {
        route: view.route
        player: view.player
        watched: view.watched
    }
}
