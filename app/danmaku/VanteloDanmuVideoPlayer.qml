import Kivora.Player

/// The player of rooms and video pages. What flies over its picture goes into `overPicture`.
VanteloVideoPlayer {}
