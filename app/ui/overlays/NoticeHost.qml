import QtQuick
import Kivora.Core
import Kivora.Ui

/// Shows the current notice of Notices over everything else, where it hides nothing that is being used. A click
/// takes it away, and Tab reaches its button.
Item {
    id: host

    /// What is on show; it stays while the bar fades away.
    property var tone
    property string text
    property string actionLabel
    // These follow the order of SnackTone.
    readonly property bool isError: tone === SnackTone.error
    readonly property string icon: ["check_circle", "warning_amber", "error_outline", "info"][tone] ?? ""
    readonly property color textColour: isError ? Theme.onErrorContainer : Theme.inverseOnSurface
    /// They are read on the inverted surface, which is dark in the light theme.
    readonly property color iconColour: [
        Theme.isDark ? "#2E7D32" : "#7BD98F",
        Theme.isDark ? "#9A6100" : "#FFC773",
        textColour,
        Theme.inversePrimary
    ][tone] ?? textColour

    component ClickAway: MouseArea {
        anchors.fill: parent
        onClicked: {
            Notices.dismiss()
            DoubleClickGuard.swallowSecondPress()
        }
    }

    function showCurrent() {
        detour.end()
        banner.active = Notices.isBanner
        if (!Notices.isShown || Notices.isBanner) {
            bar.isThere = false
            return
        }
        tone = Notices.tone
        text = Notices.text
        actionLabel = Notices.actionLabel
        bar.isThere = true
        bar.isSettled = false
        bar.findPlace()
        bar.isSettled = true
        arrival.restart()
        if (actionLabel)
            detour.begin(action)
        ScreenReader.announce(bar)
    }

    onHeightChanged: bar.findPlace()
    Component.onCompleted: showCurrent()
    Connections {
        target: Notices
        function onChanged() { host.showCurrent() }
    }
    Connections {
        target: host.Window.window
        function onActiveFocusItemChanged() { bar.findPlace() }
    }
    // What lies below may grow, come and go meanwhile.
    Timer {
        interval: 250
        repeat: true
        running: bar.isThere
        onTriggered: bar.findPlace()
    }
    KeyDetour { id: detour }
    Loader {
        id: banner

        anchors.fill: parent
        active: false
        sourceComponent: Item {
            StatusBanner {
                objectName: "banner"
                message: Notices.text
                tone: Notices.tone ?? SnackTone.info
                Component.onCompleted: ScreenReader.announce(this)

                ClickAway {}
            }
        }
    }

    Rectangle {
        id: bar
        objectName: "toast"

        property bool isThere: false
        readonly property real upperEdge: DesktopWindow.topInset + 12
        property bool isAtTop: false
        /// One that has just come is in its place at once.
        property bool isSettled: false

        function findPlace(): void {
            if (!isThere || action.activeFocus)
                return
            y = ToastPlace.of(bar, upperEdge)
            isAtTop = y === upperEdge
        }

        anchors.horizontalCenter: parent.horizontalCenter
        Behavior on y {
            enabled: bar.isSettled
            NumberAnimation { duration: Theme.durationMedium }
        }
        onHeightChanged: findPlace()
        // No wider than is good to read, so that the page beside it can still be clicked.
        width: Math.min(parent.width - 32, 560)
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
            from: bar.isAtTop ? -24 : 24
            to: 0
            duration: Theme.durationLong
            easing.type: Easing.OutCubic
        }

        SoftShadow { radius: bar.radius }

        ClickAway {}

        Icon {
            id: icon
            anchors { left: parent.left; leftMargin: 16; verticalCenter: parent.verticalCenter }
            visible: host.icon !== ""
            name: host.icon
            size: 20
            color: host.iconColour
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
            lineHeight: 1.4 * font.pixelSize
            lineHeightMode: Text.FixedHeight
            wrapMode: Text.Wrap
            Accessible.ignored: true
        }

        TextButton {
            id: action
            objectName: "toastAction"
            anchors { right: parent.right; rightMargin: 8; verticalCenter: parent.verticalCenter }
            visible: host.actionLabel
            text: host.actionLabel
            contentColor: host.isError ? host.textColour : Theme.inversePrimary
            ringColor: contentColor
            // A click leaves the keyboard with the chat or the film; `detour` leads Tab here.
            focusPolicy: Qt.NoFocus
            onActiveFocusChanged: Notices.hold(activeFocus)
            onClicked: Notices.pressAction()
        }
    }
}
