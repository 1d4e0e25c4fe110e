import Kivora.Ui

/// A tag in one of three colours, which tell kinds apart.
IconTag {
    enum Tone { New, Notice, Update }

    required property int tone
    readonly property var colors: [[Theme.primaryContainer, Theme.onPrimaryContainer],
                                   [Theme.tertiaryContainer, Theme.onTertiaryContainer],
                                   [Theme.secondaryContainer, Theme.onSecondaryContainer]][tone]

    color: colors[0]
    foreground: colors[1]
}
