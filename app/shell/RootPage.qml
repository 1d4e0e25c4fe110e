import QtQuick
import Kivora.Shell
import Kivora.Ui
import Kivora.Update

/// The page below everything that is opened; one takes the place of another softly.
UpdateCheckHost {
    id: view

    readonly property bool hasContent: page.status === Loader.Ready
    readonly property bool isAlwaysDark: (page.item as AppPage)?.isAlwaysDark ?? false

    focus: true

    AppRoot { id: root }

    Loader {
        id: page

        property bool isFirst: true

        // A page that is built before there is a size is built for the smallest.
        active: view.width > 0
        anchors.fill: parent
        focus: true
        source: root.page
        onLoaded: {
            item.focus = true
            if (!isFirst)
                arrival.restart()
            isFirst = false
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
