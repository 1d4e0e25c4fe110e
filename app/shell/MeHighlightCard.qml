import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T
import Kivora.Core
import Kivora.Ui

/// A way on that the service wants to stand out.
T.AbstractButton {
    id: card

    required property var destination

    implicitHeight: implicitContentHeight + topPadding + bottomPadding
    topPadding: 14
    bottomPadding: 14
    horizontalPadding: 16
    hoverEnabled: true
    focusPolicy: Qt.StrongFocus
    text: destination.label
    Accessible.role: Accessible.Button
    Accessible.name: text
    onClicked: Navigator.show(destination.page, destination.arguments)

    EnterPresses {}
    HandCursor {}

    background: RoundedBox {
        radius: 16
        color: Theme.primary
        endColor: Theme.tertiary

        SoftShadow { radius: 16; blur: 16; drop: 6; strength: 0.16 }
        StateLayer {
            control: card
            radius: 16
            color: Theme.onPrimary
        }
        FocusRing {
            control: card
            radius: 19
        }
    }
    contentItem: RowLayout {
        spacing: 14

        Rectangle {
            implicitWidth: 40
            implicitHeight: 40
            radius: 12
            color: Qt.alpha("white", 0.24)

            Icon {
                anchors.centerIn: parent
                name: card.destination.iconName
                color: Theme.onPrimary
            }
        }
        AppText {
            Layout.fillWidth: true
            text: card.text
            font.pixelSize: 16
            font.weight: Font.Bold
            color: Theme.onPrimary
        }
        Icon {
            name: "arrow_forward"
            color: Theme.onPrimary
        }
    }
}
