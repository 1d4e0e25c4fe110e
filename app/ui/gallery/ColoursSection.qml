import QtQuick
import Kivora.Ui

Section {
    id: root
    title: AppStrings.text("颜色", "Colours")

    Repeater {
        model: ["primary onPrimary", "primaryContainer onPrimaryContainer", "secondary onSecondary",
                "secondaryContainer onSecondaryContainer", "tertiary onTertiary",
                "tertiaryContainer onTertiaryContainer", "error onError", "errorContainer onErrorContainer",
                "surface onSurface", "surfaceContainerLow onSurface", "surfaceContainer onSurface",
                "surfaceContainerHigh onSurfaceVariant", "surfaceContainerHighest onSurfaceVariant",
                "inverseSurface inverseOnSurface", "outline surface", "outlineVariant onSurface"]
        Rectangle {
            id: swatch
            required property string modelData
            readonly property var roles: modelData.split(" ")
            width: 172
            height: 64
            radius: Theme.radiusMedium
            color: Theme[roles[0]]
            border.width: roles[0].startsWith("surface") ? 1 : 0
            border.color: Theme.outlineVariant
            AppText {
                anchors { fill: parent; margins: 10 }
                text: swatch.roles[0]
                font: Theme.bodySmall
                color: Theme[swatch.roles[1]]
                verticalAlignment: Text.AlignBottom
            }
        }
    }
}
