import QtQuick
import Kivora.Core
import Kivora.Ui

/// Shows the current notice of Notices at the lower edge, over everything else.
Item {
    id: host

    /// What is on show; it stays while the bar fades away.
    property var tone
    property string text
    property string actionLabel
    readonly property bool isError: look?.isError ?? false
    readonly property color textColour: isError ? Theme.onErrorContainer : Theme.inverseOnSurface
    /// In the order of SnackTone. They are read on the inverted surface, which is dark in the light theme.
    readonly property list<QtObject> looks: [
        Look { icon: "check_circle"; colour: Theme.isDark ? "#2E7D32" : "#7BD98F" },
        Look { icon: "warning_amber"; colour: Theme.isDark ? "#9A6100" : "#FFC773" },
        Look { icon: "error_outline"; colour: host.textColour; isError: true },
        Look { icon: "info"; colour: Theme.inversePrimary }
    ]
    readonly property Look look: tone === undefined ? null : looks[tone] as Look

    component Look: QtObject {
        property string icon
        property color colour
        property bool isError: false
    }

    function showCurrent() {
        if (!Notices.isShown) {
            bar.isThere = false
            return
        }
        tone = Notices.tone
        text = Notices.text
        actionLabel = Notices.actionLabel
        bar.isThere = true
        arrival.restart()
        ScreenReader.announce(bar)
    }

    Component.onCompleted: showCurrent()
    Connections {
        target: Notices
        function onChanged() { host.showCurrent() }
    }

    Rectangle {
        id: bar

        property bool isThere: false

        anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: 16 }
        height: Math.max(48, message.implicitHeight + 28, action.visible ? action.height + 8 : 0)
        radius: 12
        color: host.isError ? Theme.errorContainer : Theme.inverseSurface
        opacity: isThere ? 1 : 0
        visible: opacity > 0
        Behavior on opacity { NumberAnimation { duration: Theme.durationMedium } }

        Accessible.role: Accessible.AlertMessage
        Accessible.name: host.text

        transform: Translate { id: shift }
        // Also when one notice takes the place of another, so that a repeated text is seen to be new.
        NumberAnimation {
            id: arrival
            target: shift
            property: "y"
            from: 24
            to: 0
            duration: Theme.durationLong
            easing.type: Easing.OutCubic
        }

        SoftShadow { radius: bar.radius }

        MouseArea { anchors.fill: parent }

        Icon {
            id: icon
            anchors { left: parent.left; leftMargin: 16; verticalCenter: parent.verticalCenter }
            visible: host.look
            name: host.look?.icon ?? ""
            size: 20
            color: host.look?.colour ?? host.textColour
        }

        AppText {
            id: message
            anchors {
                left: icon.visible ? icon.right : parent.left
                leftMargin: icon.visible ? 12 : 16
                right: action.visible ? action.left : parent.right
                rightMargin: action.visible ? 8 : 16
                verticalCenter: parent.verticalCenter
            }
            text: host.text
            color: host.textColour
            font.pixelSize: 14
            lineHeight: 1.4
            wrapMode: Text.Wrap
            Accessible.ignored: true
        }

        TextButton {
            id: action
            anchors { right: parent.right; rightMargin: 8; verticalCenter: parent.verticalCenter }
            visible: host.actionLabel
            text: host.actionLabel
            onClicked: Notices.pressAction()
        }
    }
}
