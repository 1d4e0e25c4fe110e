import QtQuick
import QtQuick.Templates as T
import Kivora.Settings
import Kivora.Ui

/// The floating bar of the new home in a narrow window. A pill glides below the section that is open.
Item {
    id: bar

    required property var sections
    required property int current
    readonly property bool hasLabels: HomeAppearance.homeNavShowLabels

    signal selected(int index)

    implicitHeight: 8 + surface.height + 8

    FloatingSurface {
        id: surface

        x: 16
        y: 8
        width: parent.width - 32
        height: slots.height + 12
        border.color: Qt.alpha(Theme.outlineVariant, 0.35)

        Rectangle {
            id: pill

            readonly property real slotWidth: slots.width / Math.max(1, bar.sections.length)

            x: slots.x + slotWidth * (bar.current + 0.5) - width / 2
            y: slots.y + (bar.hasLabels ? 4 : 6)
            width: bar.hasLabels ? 58 : 54
            height: 32
            radius: 16
            color: Theme.secondaryContainer

            // Only a switch of the section glides, not a window that changes its width.
            Behavior on x {
                enabled: glide.running
                NumberAnimation { duration: Motion.duration(320); easing: Theme.curveOvershoot }
            }
        }
        Timer { id: glide; interval: 350 }

        Row {
            id: slots

            x: 6
            y: 6
            width: parent.width - 12

            Repeater {
                model: bar.sections

                T.AbstractButton {
                    id: slot

                    required property int index
                    required property var modelData
                    readonly property bool isCurrent: index === bar.current

                    width: pill.slotWidth
                    implicitHeight: implicitContentHeight + 2 * verticalPadding
                    verticalPadding: bar.hasLabels ? 4 : 6
                    text: modelData.label
                    Accessible.role: Accessible.Button
                    Accessible.name: text
                    Accessible.selected: isCurrent
                    onClicked: {
                        glide.restart()
                        bar.selected(index)
                    }

                    EnterPresses {}
                    HandCursor {}

                    background: Item {
                        FocusRing {
                            control: slot
                            radius: 22
                        }
                    }
                    contentItem: Column {
                        spacing: 3

                        Item {
                            width: parent.width
                            height: 32
                            scale: slot.isCurrent ? 1.08 : 0.94
                            Behavior on scale { NumberAnimation { duration: Motion.duration(280); easing: Theme.curveOvershoot } }

                            SectionBarIcon {
                                name: slot.modelData.iconName
                                isOutlined: true
                                isShown: !slot.isCurrent
                                color: Theme.onSurfaceVariant
                            }
                            SectionBarIcon {
                                name: slot.modelData.iconName
                                isShown: slot.isCurrent
                                color: Theme.onSecondaryContainer
                            }
                        }
                        AppText {
                            width: parent.width
                            visible: bar.hasLabels
                            text: slot.text
                            font.pixelSize: 12
                            font.weight: slot.isCurrent ? Font.Bold : Font.Medium
                            color: slot.isCurrent ? Theme.textColor : Theme.onSurfaceVariant
                            horizontalAlignment: Text.AlignHCenter
                            Behavior on color { ColorAnimation { duration: Motion.duration(200) } }
                        }
                    }
                }
            }
        }
    }
}
