import QtQuick
import Kivora.Player
import Kivora.Settings
import Kivora.Ui

/// The player of every screen that shows a video. Its parameters and what it tells its host stand in
/// player_parameters.h.
///
///     VanteloVideoPlayer { anchors.fill: parent; videoUrl: page.address; title: page.name }
VanteloVideoPlayerState {
    id: player

    /// What the window's title bar covers of the upper edge.
    property real topInset: 0
    /// It has the keys as soon as it is there, unless somebody has gone on to something else meanwhile. Where people
    /// also write, its place in the page decides instead.
    property bool takesKeys: true
    readonly property bool isBarShown: overlay.isShown && controlsEnabled
    readonly property bool isErrorShown: opening.error !== ""
    readonly property bool isLoadingShown: !opening.isInitialized && opening.isLoading
    /// "Back" has something to do here before it leaves the page.
    readonly property bool canEscape: isFullscreen || isMiniWindow || overlay.isHelpShown || panels.isSettingsOpen || panels.isEpisodesOpen
    property real barProgress: isBarShown ? 1 : 0
    /// What the controls cover of the picture while they are shown.
    readonly property real barAbove: isBarShown ? topBar.implicitHeight : 0
    readonly property real barBelow: isBarShown && opening.isInitialized ? bottomBar.implicitHeight + 12 : 0
    /// What lies over the picture and under the controls, such as comments that fly past. It takes no clicks.
    property alias overPicture: overPicture.data
    readonly property alias film: picture

    /// The person wants to leave the player.
    signal backPressed()

    focus: true
    // Without its buttons it would be passed over. Qt lets nothing leave the chain that has the focus.
    activeFocusOnTab: Window.activeFocusItem === player || (controlsEnabled && !isBarShown)
    clip: true
    coveredBelow: height > 0 ? Math.min(1, barBelow / height) : 0
    Keys.onPressed: event => event.accepted = handleKeyEvent(event.key, event.modifiers, Window.activeFocusItem, event.isAutoRepeat)
    Behavior on barProgress { NumberAnimation { duration: Motion.duration(150); easing.type: Easing.InOutQuad } }

    FirstChoice { visible: player.takesKeys }
    HoverHandler {
        id: hover
        property point last
        property bool isFinger: false
        // It also reports when something moves under a pointer that rests.
        onPointChanged: {
            if (point.position === last)
                return
            last = point.position
            if (finger.active)
                return
            isFinger = false
            player.overlay.showControls()
        }
        onHoveredChanged: if (!hovered && !isFinger) player.overlay.hideControls()
    }

    Rectangle {
        anchors.fill: parent
        color: PlayerColours.surface
        visible: !picture.isCovering
    }
    // The one picture of this player, whatever lies around it.
    MpvVideoItem {
        id: picture
        anchors.fill: parent
        player: player.videoOutput
        fit: [MpvVideoItem.Contain, MpvVideoItem.Cover, MpvVideoItem.Stretch][player.fitMode - 1] ?? MpvVideoItem.Contain
    }
    Rectangle {
        anchors.fill: parent
        color: PlayerColours.surface
        opacity: 0.85 * (1 - player.levels.brightness)
        visible: opacity > 0
    }

    SoundCover {
        anchors.fill: parent
        visible: player.isSoundOnly
        player: player
    }
    // Two lines of subtitles.
    Item {
        anchors.bottom: parent.bottom
        width: parent.width
        height: player.barBelow + 0.2 * Math.min(player.height, player.width * 9 / 16)
        visible: player.tracks.areSubtitlesShown
        ToastFloor {}
    }
    Item {
        id: overPicture
        anchors.fill: parent
    }
    PlayerSurface {
        anchors.fill: parent
        player: player
    }

    Rectangle {
        anchors.fill: parent
        // A cover with a play button of its own lies over a player without controls.
        visible: player.isLoadingShown && player.controlsEnabled
        color: PlayerColours.surface
        LoadingAnimationView { anchors.centerIn: parent }
    }
    PlayerErrorView {
        anchors.fill: parent
        visible: player.isErrorShown
        player: player
    }

    // Shades under the bars, so that they are readable on a bright picture.
    Rectangle {
        width: parent.width
        height: 96 + player.topInset
        opacity: player.barProgress
        gradient: Gradient {
            GradientStop { position: 0; color: PlayerColours.shade(0.7) }
            GradientStop { position: 1; color: PlayerColours.shade(0) }
        }
    }
    Rectangle {
        anchors.bottom: parent.bottom
        width: parent.width
        height: player.isFullscreen ? 180 : 140
        opacity: player.barProgress
        visible: player.opening.isInitialized
        gradient: Gradient {
            GradientStop { position: 0; color: PlayerColours.shade(0) }
            GradientStop { position: 1; color: PlayerColours.shade(0.75) }
        }
    }

    CentreIndicator {
        anchors.centerIn: parent
        player: player
    }

    // Without its bars a player that has nothing to show would be a dead end.
    ControlBarSlide {
        y: player.topInset
        width: parent.width
        isTop: true
        shown: player.isLoadingShown || player.isErrorShown ? 1 : player.barProgress
        visible: player.controlsEnabled && shown > 0
        PlayerTopBar {
            id: topBar
            width: parent.width
            player: player
            onBackPressed: if (!player.escape()) player.backPressed()
        }
    }
    ControlBarSlide {
        anchors.bottom: parent.bottom
        width: parent.width
        height: bottomBar.implicitHeight + 40
        shown: player.barProgress
        visible: player.opening.isInitialized && shown > 0

        // A click that misses a button is none on the picture.
        MouseArea {
            anchors.fill: bottomBar
            ToastFloor {}
        }
        Column {
            id: bottomBar
            anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: 10; bottomMargin: 8 }
            PlayerProgressBar {
                x: 10
                width: parent.width - 20
                // A live stream has no place to show.
                visible: player.duration > 0
                player: player
            }
            PlayerControlRow {
                id: controlRow
                width: parent.width
                player: player
            }
        }
    }
    Binding {
        target: player.overlay
        property: "isHeld"
        value: controlRow.isMenuOpen || player.seeking.isDragging
    }

    Rectangle {
        anchors.bottom: parent.bottom
        // In whole pixels: each change paints the window anew.
        width: visible && player.duration > 0 ? Math.round(parent.width * player.seeking.displayedPosition / player.duration) : 0
        height: 3
        color: PlayerColours.accent
        opacity: 1 - player.barProgress
        visible: player.controlsEnabled && player.opening.isInitialized && PlayerSettingsProvider.showBottomProgress
    }

    ScreenshotButton {
        anchors { right: parent.right; rightMargin: 12; verticalCenter: parent.verticalCenter }
        player: player
    }
    LockButton {
        anchors { left: parent.left; leftMargin: 12; verticalCenter: parent.verticalCenter }
        player: player
    }

    SeekIndicator {
        width: parent.width / 3
        height: parent.height
        seek: player.seeking.back
    }
    SeekIndicator {
        anchors.right: parent.right
        width: parent.width / 3
        height: parent.height
        isForward: true
        seek: player.seeking.forward
    }
    PlayerBadges {
        anchors.fill: parent
        player: player
    }
    // Above all controls: a pointer that rests where one was would keep its shape until it moves.
    MouseArea {
        anchors.fill: parent
        acceptedButtons: Qt.NoButton
        cursorShape: player.isFullscreen && !player.overlay.isShown && !player.overlay.lockButton.isShown
                     ? Qt.BlankCursor : undefined
    }
    SettingsPanel {
        anchors.fill: parent
        player: player
    }
    EpisodePanel {
        anchors.fill: parent
        player: player
    }
    ShortcutHelp {
        anchors.fill: parent
        player: player
    }
    // To Qt a finger is also a mouse that comes with each tap and leaves again. Only the tap itself shows or hides
    // the controls, and they stay while one is used.
    Item {
        anchors.fill: parent
        PointHandler {
            id: finger
            acceptedDevices: PointerDevice.TouchScreen
            onActiveChanged: {
                hover.isFinger = true
                if (player.overlay.isShown)
                    player.overlay.showControls()
            }
        }
    }
}
