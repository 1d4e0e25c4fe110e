import QtQuick
import QtQuick.Templates as T
import Kivora.Settings
import Kivora.Ui

/// One of the animations to choose from, playing.
T.RadioButton {
    id: root

    required property string assetName

    implicitWidth: 120
    implicitHeight: width
    hoverEnabled: true
    checked: LoadingAnimationProvider.assetPath === assetName
    Accessible.name: assetName.replace(/^.*\/|\.json$/g, "")
    onClicked: LoadingAnimationProvider.assetPath = assetName

    EnterPresses {}

    background: Rectangle {
        radius: Theme.radiusLarge
        color: Theme.surfaceContainer
        border.width: root.checked ? 3 : 1
        border.color: root.checked ? Theme.primary : Theme.outlineVariant
        Behavior on border.color { ColorAnimation { duration: Theme.durationMedium } }

        SoftShadow {
            radius: parent.radius
            opacity: root.checked ? 1 : 0
            Behavior on opacity { NumberAnimation { duration: Theme.durationMedium } }
        }
        StateLayer {
            control: root
            radius: parent.radius
            color: Theme.onSurface
        }
        FocusRing {
            control: root
            radius: parent.radius + 3
        }
    }

    contentItem: Item {
        AnimationPlayer {
            id: player
            anchors { fill: parent; margins: 12 }
            source: LoadingAnimationProvider.assetUrl(root.assetName)
            still: Motion.isReduced
        }
        Icon {
            anchors.centerIn: parent
            visible: player.status === AnimationPlayer.Error
            name: "animation"
            size: 32
        }
    }

    Rectangle {
        anchors { right: parent.right; top: parent.top; margins: 8 }
        width: 24
        height: 24
        radius: 12
        color: Theme.primary
        scale: root.checked ? 1 : 0
        Behavior on scale { NumberAnimation { duration: Theme.durationMedium; easing: Theme.curveOut } }

        Icon {
            anchors.centerIn: parent
            name: "check"
            size: 16
            color: Theme.onPrimary
        }
    }
}
