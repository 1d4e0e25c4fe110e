import QtQuick
import Kivora.Core
import Kivora.Ui

/// Draws the pages, dialogs and sheets that the Navigator has open over a root page. Pages that are
/// covered stay alive and are not drawn.
FocusScope {
    id: host

    /// What is there when nothing is open.
    property Component root
    readonly property Item rootItem: rootPlace.item
    /// The layer that hides everything below it, -1 while the root page can be seen.
    property int lowestDrawn: -1
    property AppPage topPage
    property bool isRootAlwaysDark: false
    readonly property bool isTopAlwaysDark: topPage ? topPage.isAlwaysDark : isRootAlwaysDark
    readonly property color captionGround: topPage ? topPage.captionGround : "transparent"

    function findLowestDrawn() {
        let lowest = -1
        for (let index = 0; index < layers.count; ++index) {
            const layer = layers.itemAt(index) as RouteLayer
            if (layer && layer.coversAll)
                lowest = index
        }
        lowestDrawn = lowest
    }

    /// Views come after their rows: a page may open another while it is made, and a Repeater that hears of
    /// one row in the midst of another loses the first.
    function makeViews(): bool {
        let hasNew = false
        for (let index = 0; index < layers.count; ++index)
            hasNew = ((layers.itemAt(index) as RouteLayer)?.makeView() ?? false) || hasNew
        return hasNew
    }

    /// A row that came later than its page was opened. What else has the focus by now, a menu say, keeps it.
    function makeLateViews(): void {
        if (makeViews())
            followTop()
    }

    function followTop() {
        let top = null
        topPage = null
        for (let index = layers.count - 1; index >= 0; --index) {
            const layer = layers.itemAt(index) as RouteLayer
            if (!layer || layer.route.isClosing)
                continue
            top = top ?? layer
            if (layer.isPage) {
                topPage = layer.view as AppPage
                break
            }
        }
        (top ?? rootLayer).forceActiveFocus()
    }

    Component.onCompleted: makeLateViews()
    focus: true
    Keys.onEscapePressed: event => event.accepted = Navigator.back()
    Keys.onBackPressed: event => event.accepted = Navigator.back()

    Connections {
        target: Navigator
        function onTopChanged() {
            host.makeViews()
            host.followTop()
        }
    }

    FocusLayer {
        id: rootLayer
        anchors.fill: parent
        focus: true
        visible: host.lowestDrawn < 0

        Loader {
            id: rootPlace

            anchors.fill: parent
            focus: true
            sourceComponent: host.root
        }
    }

    Repeater {
        id: layers
        model: Navigator
        onItemAdded: Qt.callLater(host.makeLateViews)
        onItemRemoved: host.findLowestDrawn()

        RouteLayer {
            // A page that opens another while it is made would else lie above it.
            z: index
            width: host.width
            height: host.height
            visible: index >= host.lowestDrawn && !isGone
            onCoversAllChanged: host.findLowestDrawn()
        }
    }

    FocusGuide {}

    // Above everything, since a page below the pointer would not pass this button on.
    MouseArea {
        anchors.fill: parent
        z: layers.count
        acceptedButtons: Qt.BackButton
        // What lies below decides what the pointer looks like.
        cursorShape: undefined
        onClicked: Navigator.back()
    }
}
