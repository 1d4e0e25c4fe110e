import Kivora.Ui

/// An action beside the main one, or the main one of a card: TonalButton { text: "播放"; iconName: "play_arrow" }
BaseButton {
    containerColor: isDestructive ? Theme.errorContainer : Theme.secondaryContainer
    contentColor: isDestructive ? Theme.onErrorContainer : Theme.onSecondaryContainer
}
