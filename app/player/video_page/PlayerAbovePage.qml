import QtQuick
import QtQuick.Templates as T
import Kivora.Player
import Kivora.Ui
import Kivora.VideoPage

/// The page of a video: its player above the text in a narrow window and beside it in a wide one. In full
/// screen and in the mini window the same player has the whole page, and "back" leaves those first.
///
///     PlayerAbovePage {
///         title: page.title
///         player: film.item as VanteloVideoPlayer
///         watched: page.watched
///         stage: Loader {
///             id: film
///             anchors.fill: parent
///             active: page.watched.isOpen
///             focus: true
///             sourceComponent: VanteloVideoPlayer {
///                 videoUrl: page.address
///                 startPosition: page.watched.startPosition
///             }
///         }
///         AppText { width: parent.width; … }   // the text, in a column
///     }
///
/// Beside the Loader a page that looks for its address shows that it does; or it says `hasVideo: false` and shows
/// something `instead` of all this, such as an error.
AppPage {
    id: view

    /// Null while there is none.
    property VanteloVideoPlayer player: null
    /// Hears where the film is.
    property WatchedVideo watched: null
    /// Above the text, of which a low window still shows the first line.
    property real playerHeight: InlinePlayer.height(width, height)
    /// Of the width, beside the text.
    property real playerShare: 0.6
    property real wideFrom: 800
    /// The player above the text stays in view while that is scrolled.
    property bool isPlayerFixed: false
    /// The text lies on a sheet with rounded corners.
    property bool hasSheet: false
    /// Without it the player brings a way back of its own.
    property bool hasTitleBar: true
    property bool hasVideo: true
    property alias stage: stage.data
    property alias instead: instead.data
    property alias spacing: column.spacing
    default property alias body: column.data

    readonly property bool isFullscreen: (player?.isFullscreen ?? false) || (player?.isMiniWindow ?? false)
    readonly property bool isWide: width > wideFrom && !isFullscreen
    readonly property real heightAbove: isWide ? 0 : Math.min(playerHeight, Math.max(0, stage.parent.height - 56))

    /// The last click opened something that has the keys now.
    property bool owesKeys: false

    function returnKeys(): void {
        const item = Window.activeFocusItem
        owesKeys = !activeFocus
        if (activeFocus && !(item instanceof TextInput || item instanceof TextEdit))
            player?.requestKeyboardFocus()
    }

    hasBar: hasTitleBar && !isFullscreen
    scroller: list
    onActiveFocusChanged: if (activeFocus && owesKeys) Qt.callLater(returnKeys)

    // After a click on a button beside the film the space bar still pauses it, and does not press that button again.
    data: Item {
        anchors.fill: parent

        PointHandler {
            onActiveChanged: {
                const isBeside = !stage.contains(stage.mapFromItem(null, point.scenePressPosition))
                if (!active && isBeside)
                    Qt.callLater(view.returnKeys)
            }
        }
    }

    Connections {
        target: view.player
        function onBackPressed() { view.route.back() }
    }

    content: [
        PlayerBack {
            route: view.route
            player: view.player
        },
        NotesPlace {
            route: view.route
            player: view.player
            watched: view.watched
        },
        Flickable {
            id: list

            x: view.isWide ? stage.width : 0
            y: view.isPlayerFixed ? view.heightAbove : 0
            width: parent.width - x
            height: parent.height - y
            visible: !view.isFullscreen && view.hasVideo
            contentHeight: column.height
            boundsBehavior: Flickable.StopAtBounds
            T.ScrollBar.vertical: AppScrollBar {}
            clip: true

            Rectangle {
                y: column.topPadding - 16
                width: parent.width
                height: sheet.radius
                visible: sheet.visible
                color: PlayerColours.surface
            }
            Rectangle {
                id: sheet

                y: column.topPadding - 16
                width: parent.width
                height: 2 * radius
                radius: 28
                visible: view.hasSheet && !view.isWide
                color: view.background
            }
            Column {
                id: column

                x: 16
                width: list.width - 32
                topPadding: 16 + (view.isPlayerFixed ? 0 : view.heightAbove)
                bottomPadding: 16
                spacing: 24
            }
        },
        Rectangle {
            id: stage

            y: view.isWide || view.isFullscreen || view.isPlayerFixed ? 0 : -list.contentY
            width: view.isWide ? Math.round(view.playerShare * parent.width) : parent.width
            height: view.isWide || view.isFullscreen ? parent.height : view.heightAbove
            visible: view.hasVideo
            color: PlayerColours.surface
        },
        Item {
            id: instead

            anchors.fill: parent
            visible: !view.hasVideo
        }
    ]
}
