import Kivora.Ui

/// The main button where something is between two people.
FilledButton {
    containerColor: Tones.couple
    contentColor: "white"
}
