import QtQuick
import Kivora.Core
import Kivora.Ui

/// One open page, dialog or sheet in the NavigationHost: its view, what dims the rest, and how it comes
/// and goes.
FocusLayer {
    id: layer

    required property Route route
    required property int index

    /// A page that could not be loaded says so in a dialog.
    property bool isBroken: false
    readonly property bool isPage: route?.kind === Route.Page && !isBroken
    readonly property bool isSheet: route?.kind === Route.Sheet && !isBroken
    readonly property bool coversAll: isPage && isThere && progress === 1

    readonly property Item view: slot.item as Item
    property bool isOpened: false
    readonly property bool isThere: isOpened && route !== null && !route.isClosing
    /// From 0, not there, to 1.
    property real progress: isThere ? 1 : 0
    /// Nothing of it can be seen any more, so it must not take a click either.
    readonly property bool isGone: isOpened && !isThere && progress === 0
    onProgressChanged: if (progress === 1) route.cameIntoView()

    Behavior on progress {
        NumberAnimation {
            duration: !layer.isThere ? Theme.durationMedium
                    : layer.isSheet ? Motion.duration(250) : Theme.durationLong
            easing.type: Easing.BezierSpline
            // Fast at first and long settling when it comes; leaving, all but a sheet only gather speed.
            easing.bezierCurve: layer.isSheet ? [0, 0, 0.2, 1, 1, 1]
                              : layer.isThere ? [0.05, 0.7, 0.1, 1, 1, 1] : [0.3, 0, 0.8, 0.15, 1, 1]
        }
    }

    property bool isMade: false

    function makeView(): bool {
        if (isMade || !route)
            return false
        isMade = true
        // A view declares its arguments as properties: a missing required one makes it fail.
        slot.setSource(route.view, Object.assign({route: route}, route.arguments))
        if (!slot.item) {
            isBroken = true
            const reason = slot.sourceComponent.errorString().trim() || route.name
            slot.setSource("BrokenView.qml", {route: route, reason: reason})
        }
        slot.item.focus = true
        isOpened = true
        return true
    }

    Rectangle {
        anchors.fill: parent
        visible: !layer.isPage
        color: Theme.scrim
        opacity: 0.4 * layer.progress
    }

    // Nothing below gets the pointer, whatever the view leaves free.
    MouseArea {
        anchors.fill: parent
        enabled: layer.isThere
        acceptedButtons: Qt.AllButtons & ~Qt.BackButton
        hoverEnabled: true
        // A right click in the view comes through as well.
        onClicked: mouse => {
            if (!layer.isPage && mouse.button === Qt.LeftButton)
                layer.route.back()
        }
        onWheel: wheel => wheel.accepted = true
    }

    Loader {
        id: slot

        readonly property real margin: layer.width < 480 ? 20 : 40
        readonly property size sheetSize: {
            const most = SheetSize.most(layer.width, layer.height, (layer.view as SheetFrame)?.heightFactor ?? 0.75)
            // The window's buttons stay free.
            return Qt.size(most.width, Math.min(most.height, layer.height - DesktopWindow.topInset - 8))
        }

        focus: true
        opacity: layer.isSheet ? 1 : layer.progress
        width: layer.isPage ? layer.width
             : layer.isSheet ? sheetSize.width
             : Math.min(layer.view?.implicitWidth ?? 0, layer.width - 2 * margin)
        height: layer.isPage ? layer.height
              : Math.min(layer.view?.implicitHeight ?? 0, layer.isSheet ? sheetSize.height : layer.height - 2 * margin)
        x: (layer.width - width) / 2 + (layer.isPage ? 48 * (1 - layer.progress) : 0)
        y: layer.isSheet ? layer.height - height * layer.progress : (layer.height - height) / 2
        scale: layer.isPage || layer.isSheet ? 1 : 0.92 + 0.08 * layer.progress

        Binding {
            when: layer.isSheet
            target: layer.view as SheetFrame
            property: "availableHeight"
            value: slot.sheetSize.height - ((layer.view as SheetFrame)?.frameHeight ?? 0)
        }
    }

    // What leaves has its answer. A click beside it is for what lies below.
    MouseArea {
        x: slot.x
        y: slot.y
        width: slot.width
        height: slot.height
        visible: !layer.isThere
        acceptedButtons: Qt.AllButtons & ~Qt.BackButton
    }
}
