import QtQuick
import Kivora.Activities
import Kivora.Ui

/// Draws a HomePromoBanner in the lobby. Takes no room while there is nothing to tell.
Item {
    id: view

    function show(next: var): void {
        if (front.block?.id !== next?.id) {
            back.block = front.block
            fade.restart()
        }
        const hadFocus = front.activeFocus
        front.block = next ?? null
        // Else Tab would go back to the window's first stop.
        if (hadFocus && !front.active)
            front.nextItemInFocusChain().forceActiveFocus()
    }

    implicitHeight: front.active ? front.height : 0
    clip: true
    Behavior on implicitHeight {
        NumberAnimation { duration: Motion.duration(280); easing.type: Easing.OutCubic }
    }

    HomePromoBanner {
        id: banner
        onChanged: view.show(block)
    }

    component Side: DynamicUiBlockRenderer {
        x: 20
        width: view.width - 40
        active: block !== null
        block: null
        isCompact: true
        hasDismiss: true
        onActed: action => banner.run(action)
        onDismissed: banner.dismiss()
    }
    Side {
        id: back
        enabled: false
    }
    Side { id: front }

    ParallelAnimation {
        id: fade

        onFinished: back.block = null

        NumberAnimation {
            target: front
            property: "opacity"
            from: 0
            to: 1
            duration: Motion.duration(240)
            easing.type: Easing.OutCubic
        }
        NumberAnimation {
            target: back
            property: "opacity"
            from: 1
            to: 0
            duration: Motion.duration(240)
            easing.type: Easing.InQuad
        }
    }
}
