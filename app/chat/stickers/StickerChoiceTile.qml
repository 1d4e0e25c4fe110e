import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// A sticker to pick, which moves while one points at it. One that the person has already is marked and takes no
/// clicks.
T.AbstractButton {
    id: tile

    required property string url
    property bool isSelected: false

    enabled: !isSelected
    hoverEnabled: true
    scale: down ? 0.94 : 1
    Accessible.role: Accessible.Button
    Accessible.name: text || "GIF"

    Behavior on scale { NumberAnimation { duration: Theme.durationShort; easing: Theme.curveOut } }
    EnterPresses {}
    HandCursor {}

    background: RemoteImage {
        source: tile.url
        radius: Theme.radiusMedium
        placeholder: Rectangle {
            radius: Theme.radiusMedium
            color: Tones.chip

            ProgressRing {
                anchors.centerIn: parent
                size: 20
            }
        }
    }
    contentItem: Item {
        Loader {
            anchors.fill: parent
            active: tile.hovered || tile.visualFocus
            sourceComponent: AnimationPlayer {
                source: tile.url
                fillMode: AnimationPlayer.PreserveAspectCrop
                still: Motion.isReduced
                layer.enabled: true
                layer.effect: RoundedLayer { radius: Theme.radiusMedium }
            }
        }
        Rectangle {
            anchors.fill: parent
            radius: Theme.radiusMedium
            color: "transparent"
            border.width: tile.isSelected ? 2 : 1
            border.color: tile.isSelected ? Theme.primary : Theme.outlineVariant
        }
        StateLayer {
            control: tile
            radius: Theme.radiusMedium
            color: Theme.onSurface
        }
        FocusRing {
            control: tile
            radius: Theme.radiusMedium + 3
        }
        Rectangle {
            anchors { right: parent.right; top: parent.top; margins: 6 }
            visible: tile.isSelected
            width: 20
            height: 20
            radius: 10
            color: Theme.primary

            Icon {
                anchors.centerIn: parent
                name: "check"
                size: 14
                color: Theme.onPrimary
            }
        }
    }
}
