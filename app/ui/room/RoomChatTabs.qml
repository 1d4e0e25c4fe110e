import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// The side panel of a room: its head, two tabs, and the chat beside the settings. Both pages stay alive.
/// Fingers swipe between them; a mouse and the arrow keys use the tabs.
Item {
    id: panel

    property alias header: head.data
    property alias chatPage: chat.data
    property alias settingsPage: settings.data
    readonly property alias currentIndex: tabs.currentIndex

    function onTabTapped(index: int): void {
        tabs.currentIndex = index
    }
    function onPageSwiped(index: int): void {
        tabs.currentIndex = index
    }

    component PanelTab: T.TabButton {
        id: tab

        implicitWidth: 68
        implicitHeight: 44
        hoverEnabled: true
        Accessible.name: text
        onClicked: panel.onTabTapped(T.TabBar.index)
        EnterPresses {}

        contentItem: AppText {
            text: tab.text
            font.pixelSize: 15
            font.weight: tab.checked ? Font.DemiBold : Font.Normal
            color: tab.checked ? Theme.onSurface : Theme.onSurfaceVariant
            horizontalAlignment: Text.AlignHCenter
            verticalAlignment: Text.AlignVCenter
        }
        background: Item {
            FocusRing {
                control: tab
                anchors.margins: 4
                radius: 8
            }
        }
        HandCursor {}
    }

    Column {
        id: head

        width: panel.width
    }
    Item {
        id: strip

        objectName: "room-tabs"
        anchors.top: head.bottom
        width: panel.width
        height: 44

        Rectangle {
            anchors.bottom: parent.bottom
            width: parent.width
            // Half a pixel; a screen that cannot draw it gets a whole one, half as strong.
            height: Screen.devicePixelRatio < 2 ? 1 : 0.5
            color: Qt.alpha(Theme.outline, Screen.devicePixelRatio < 2 ? 0.25 : 0.5)
        }
        T.TabBar {
            id: tabs

            objectName: "room-tabs-bar"
            anchors.right: parent.right
            anchors.rightMargin: 6
            width: 136
            height: 44
            Accessible.role: Accessible.PageTabList

            contentItem: ListView {
                model: tabs.contentModel
                currentIndex: tabs.currentIndex
                orientation: ListView.Horizontal
                interactive: false
                highlightMoveDuration: Theme.durationLong
                highlight: Item {
                    Rectangle {
                        anchors.bottom: parent.bottom
                        anchors.horizontalCenter: parent.horizontalCenter
                        // As wide as the label, less 6 on each side.
                        width: (tabs.currentItem?.contentItem?.implicitWidth ?? 30) - 12
                        height: 3
                        radius: 2
                        color: Theme.primary
                    }
                }
            }

            PanelTab { text: "聊天" }
            PanelTab { text: "设置" }
        }
    }
    Item {
        id: pager

        property real position: tabs.currentIndex
        property real dragStart: 0

        objectName: "room-tab-page-view"
        anchors.top: strip.bottom
        anchors.bottom: parent.bottom
        width: panel.width
        clip: true

        Behavior on position {
            enabled: !swipe.active

            NumberAnimation { duration: Motion.duration(260); easing: Theme.curveOut }
        }

        Item {
            id: chat

            x: -pager.position * pager.width
            width: pager.width
            height: pager.height
            visible: pager.position < 1
        }
        Item {
            id: settings

            x: (1 - pager.position) * pager.width
            width: pager.width
            height: pager.height
            visible: pager.position > 0
        }
        DragHandler {
            id: swipe

            target: null
            acceptedDevices: PointerDevice.TouchScreen
            yAxis.enabled: false
            onActiveChanged: {
                if (active) {
                    pager.dragStart = pager.position
                    return
                }
                panel.onPageSwiped(Math.round(pager.position))
                pager.position = Qt.binding(() => tabs.currentIndex)
            }
            onActiveTranslationChanged: {
                if (active)
                    pager.position = Math.max(0, Math.min(1, pager.dragStart - activeTranslation.x / pager.width))
            }
        }
    }
}
