import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// The first thing to do on the home page.
PressableCard {
    id: card

    text: "开个房间"
    color: Theme.primary
    foreground: Theme.onPrimary
    radius: 20
    padding: 20
    Accessible.description: line.text

    RowLayout {
        spacing: 16

        Rectangle {
            implicitWidth: 44
            implicitHeight: 44
            radius: 14
            color: Qt.alpha(Theme.onPrimary, 0.16)

            Icon {
                anchors.centerIn: parent
                name: "add"
                size: 28
                color: Theme.onPrimary
            }
        }
        ColumnLayout {
            spacing: 4

            AppText {
                Layout.fillWidth: true
                text: card.text
                color: Theme.onPrimary
                font.pixelSize: 18
                font.weight: Font.Bold
                Accessible.ignored: true
            }
            AppText {
                id: line

                Layout.fillWidth: true
                text: "选片源 → 生成房间码 → 发给 TA"
                color: Qt.alpha(Theme.onPrimary, 0.85)
                font.pixelSize: 13
                Accessible.ignored: true
            }
        }
        Icon {
            name: "arrow_forward"
            color: Theme.onPrimary
        }
    }
}
