import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// One number with its name.
SurfaceCard {
    id: tile

    required property string iconName
    required property string label
    required property string value
    property bool isEmphasised: false
    readonly property color quietColor: isEmphasised ? Qt.alpha(Theme.onPrimaryContainer, 0.78) : Theme.onSurfaceVariant

    radius: 24
    color: isEmphasised ? Theme.primaryContainer : Tones.card

    ColumnLayout {
        spacing: 8

        RowLayout {
            spacing: 8

            Icon { name: tile.iconName; isOutlined: true; size: 18; color: tile.quietColor }
            AppText {
                Layout.fillWidth: true
                text: tile.label
                font.pixelSize: 13
                color: tile.quietColor
            }
        }
        AppText {
            Layout.fillWidth: true
            text: tile.value
            font.pixelSize: 22
            font.weight: Font.Bold
            color: tile.isEmphasised ? Theme.onPrimaryContainer : Theme.textColor
        }
    }
}
