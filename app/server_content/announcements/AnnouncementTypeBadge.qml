import QtQuick
import Kivora.Ui

/// What kind of announcement it is.
PillBadge {
    readonly property var colors: text === "活动" ? [Theme.tertiaryContainer, Theme.onTertiaryContainer]
                                : text === "新功能" ? [Theme.primaryContainer, Theme.onPrimaryContainer]
                                : text === "更新" ? [Theme.secondaryContainer, Theme.onSecondaryContainer]
                                                  : [Theme.surfaceContainerHighest, Theme.onSurfaceVariant]

    color: colors[0]
    textColor: colors[1]
}
