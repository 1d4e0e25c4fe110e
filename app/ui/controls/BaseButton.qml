import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// What the four text buttons share; screens use FilledButton, TonalButton, OutlinedButton or TextButton.
///
/// `iconName` is a Material icon before the text. While `isBusy` a ring turns in its place and the button
/// cannot be pressed. `isDestructive` takes the colours of a warning.
T.Button {
    id: root

    property string iconName
    property bool isBusy: false
    property bool isDestructive: false
    property color containerColor: "transparent"
    property color contentColor: Theme.primary
    property color outlineColor: "transparent"
    readonly property color shownContentColor: enabled ? contentColor : Qt.alpha(Theme.onSurface, 0.38)

    implicitWidth: Math.max(64, implicitContentWidth + leftPadding + rightPadding)
    implicitHeight: 40
    leftPadding: iconName !== "" || isBusy ? 16 : 20
    rightPadding: 20
    spacing: 8
    font: Theme.labelLarge
    hoverEnabled: true
    Accessible.name: text

    Keys.priority: Keys.BeforeItem
    Keys.onPressed: event => {
        const confirms = event.key === Qt.Key_Return || event.key === Qt.Key_Enter;
        if (confirms && !isBusy && !event.isAutoRepeat)
            click();
        event.accepted = confirms || isBusy && event.key === Qt.Key_Space;
    }

    background: Rectangle {
        radius: Theme.radiusSmall
        color: root.enabled || root.containerColor.a === 0 ? root.containerColor
                                                           : Qt.alpha(Theme.onSurface, 0.12)
        border.width: root.outlineColor.a > 0 ? 1 : 0
        border.color: root.enabled ? root.outlineColor : Qt.alpha(Theme.onSurface, 0.12)

        StateLayer {
            control: root
            radius: parent.radius
            color: root.contentColor
        }
        FocusRing {
            control: root
            radius: parent.radius + 3
        }
    }

    contentItem: Item {
        implicitWidth: row.implicitWidth
        implicitHeight: row.implicitHeight

        Row {
            id: row
            anchors.centerIn: parent
            spacing: root.spacing

            Icon {
                visible: root.iconName !== "" && !root.isBusy
                name: root.iconName
                size: 18
                color: root.shownContentColor
                anchors.verticalCenter: parent.verticalCenter
            }
            ProgressRing {
                visible: root.isBusy
                size: 18
                color: root.shownContentColor
                anchors.verticalCenter: parent.verticalCenter
            }
            AppText {
                text: root.text
                font: root.font
                color: root.shownContentColor
                width: Math.min(implicitWidth, root.availableWidth - x)
                anchors.verticalCenter: parent.verticalCenter
            }
        }
    }

    MouseArea {
        anchors.fill: parent
        enabled: root.isBusy
        hoverEnabled: true
    }
}
