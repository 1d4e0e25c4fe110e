import QtQuick
import QtQuick.Layouts
import Kivora.Settings
import Kivora.Ui

/// Turns the background of the dark theme pure black. A press anywhere on the row does so.
TileInk {
    id: tile

    readonly property bool isOn: ThemeProvider.useBlackBackground

    text: "高对比度黑色背景"
    padding: 16
    Accessible.role: Accessible.CheckBox
    Accessible.checkable: true
    Accessible.checked: isOn
    onClicked: ThemeProvider.useBlackBackground = !isOn

    RowLayout {
        spacing: 16

        Rectangle {
            implicitWidth: 40
            implicitHeight: 40
            radius: 16
            color: Tones.chip

            Icon {
                anchors.centerIn: parent
                name: "contrast"
                size: 20
            }
        }
        TileText {
            title: tile.text
            titleSize: Theme.titleSmall.pixelSize
            titleWeight: Theme.titleSmall.weight
            subtitle: "在深色模式下使用纯黑背景，提升 OLED 屏幕的对比度"
        }
        AppSwitch {
            checked: tile.isOn
            focusPolicy: Qt.NoFocus
            Accessible.ignored: true
            onToggled: ThemeProvider.useBlackBackground = checked
        }
    }
}
