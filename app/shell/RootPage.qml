import QtQuick
import Kivora.Shell
import Kivora.Update

/// The page below everything that is opened; one takes the place of another softly.
UpdateCheckHost {
    id: view

    focus: true

    AppRoot { id: root }

    Loader {
        id: page

        anchors.fill: parent
        focus: true
        source: root.page
        onLoaded: {
            item.focus = true
            arrival.restart()
        }

        NumberAnimation {
            id: arrival
            target: page
            property: "opacity"
            from: 0
            to: 1
            duration: 200
        }
    }
}
