import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// The floating bar of the classic home in a narrow window; the tab that is open also says its name.
Item {
    id: bar

    required property var tabs
    required property int current

    signal selected(int index)

    implicitHeight: 8 + surface.height + 8

    FloatingSurface {
        id: surface

        x: 8
        y: 8
        width: parent.width - 16
        height: 38 + 16
        border.width: 0

        Row {
            id: row

            readonly property real free: {
                let sum = parent.width - 16
                for (let i = 0; i < children.length; ++i)
                    sum -= children[i] instanceof T.AbstractButton ? children[i].width : 0
                return Math.max(0, sum)
            }

            x: 8 + spacing / 2
            y: 8
            spacing: free / Math.max(1, bar.tabs.length)

            Repeater {
                model: bar.tabs

                T.AbstractButton {
                    id: tab

                    required property int index
                    required property var modelData
                    readonly property bool isCurrent: index === bar.current

                    height: 38
                    width: 2 * (isCurrent ? 16 : 12) + 22 + (isCurrent ? 6 + label.implicitWidth : 0)
                    text: modelData.label
                    hoverEnabled: true
                    Accessible.role: Accessible.Button
                    Accessible.name: text
                    Accessible.selected: isCurrent
                    onClicked: bar.selected(index)
                    Behavior on width { NumberAnimation { duration: Motion.duration(250); easing: Theme.curveInOut } }

                    EnterPresses {}

                    background: Rectangle {
                        radius: 20
                        color: tab.isCurrent ? Theme.secondaryContainer : Qt.alpha(Theme.secondaryContainer, 0)
                        Behavior on color { ColorAnimation { duration: Motion.duration(250) } }

                        StateLayer {
                            control: tab
                            radius: parent.radius
                            color: Theme.onSecondaryContainer
                        }
                        FocusRing {
                            control: tab
                            radius: parent.radius + 3
                        }
                    }
                    contentItem: Item {
                        clip: true

                        Icon {
                            x: tab.isCurrent ? 16 : 12
                            anchors.verticalCenter: parent.verticalCenter
                            name: tab.modelData.iconName
                            isOutlined: !tab.isCurrent
                            size: 22
                            color: tab.isCurrent ? Theme.onSecondaryContainer : Theme.onSurfaceVariant
                        }
                        AppText {
                            id: label
                            x: 16 + 22 + 6
                            anchors.verticalCenter: parent.verticalCenter
                            opacity: tab.isCurrent ? 1 : 0
                            text: tab.text
                            font.pixelSize: 13
                            font.weight: Font.DemiBold
                            color: Theme.onSecondaryContainer
                            Behavior on opacity { NumberAnimation { duration: Motion.duration(250) } }
                        }
                    }
                }
            }
        }
    }
}
