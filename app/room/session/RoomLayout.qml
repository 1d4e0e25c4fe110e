import QtQuick
import Kivora.Chat
import Kivora.Core
import Kivora.RoomSession
import Kivora.Ui

/// The film and the talk of a room, side by side, one above the other, or the film alone with the chat sliding
/// in. The film is one item that only moves, so that no change of the window restarts it.
FocusScope {
    id: layout

    required property RoomPage page
    readonly property RoomState room: page.state
    readonly property bool isWide: AdaptiveLayoutScope.isWideLayout
    /// The film takes the whole page.
    readonly property bool isFilm: room.isFullscreen || DesktopWindow.isMini || (!isWide && width > height)
    /// Of the film when it does not. The talk keeps its place beside it, so that nothing is laid out anew.
    readonly property size filmSize: isWide ? Qt.size(0.6 * width, height) : Qt.size(width, width * 9 / 13)
    readonly property real sidebarWidth: Math.max(260, Math.min(400, 0.32 * width))
    property bool isChatOpen: false
    /// Beside a film that takes the whole page.
    readonly property bool isChatBesideFilm: isFilm && isChatOpen && !DesktopWindow.isMini
    property real chatProgress: isChatBesideFilm ? 1 : 0
    property bool isSettled: false
    readonly property bool isChatShown: isFilm ? isChatBesideFilm : panel.isChatShown
    /// Where somebody was writing before the last click beside the film. Sheets and the other tab only cover it.
    property Item field: null
    property bool isFieldCovered: false
    /// The last click opened something that has the keys now.
    property bool owesKeys: false

    /// Also while another window has the keys.
    property bool isWriting: false

    function noteWriting(): void {
        const item = Window.activeFocusItem
        if (Window.active)
            isWriting = activeFocus && (item instanceof TextInput || item instanceof TextEdit)
    }
    function rememberField(): void {
        isFieldCovered = !isChatShown
        if (isChatShown)
            field = isWriting ? Window.activeFocusItem : null
    }
    /// The film gets them, or whoever comes back from a sheet or the other tab to what he was writing.
    function returnKeys(): void {
        owesKeys = !activeFocus
        if (owesKeys)
            isFieldCovered = true
        else if (isFieldCovered && isChatShown && field)
            field.forceActiveFocus()
        else if (!isWriting)
            film.focus = true
    }
    /// True when something was there to close.
    function closeTopmost(): bool {
        if (isFilm && isChatOpen)
            isChatOpen = false
        else if (isWriting)
            film.forceActiveFocus()
        else if (panel.isInfoOpen)
            panel.isInfoOpen = false
        else if (room.isFullscreen || DesktopWindow.isMini)
            film.leaveFullscreen()
        else
            return false
        return true
    }

    // Whoever had to come in again goes on where he was.
    Component.onCompleted: {
        sideChat.isQuiet = page.wasChatOpen && !page.wasWriting
        isChatOpen = page.wasChatOpen
        isSettled = true
        if (page.wasWriting && isFilm)
            sideChat.takeFocus()
        else if (page.wasWriting)
            panel.takeFocus()
    }
    onActiveFocusChanged: if (activeFocus && owesKeys) returnKeys()
    Window.onActiveFocusItemChanged: noteWriting()
    // The field may have got the focus while another program had the keys.
    Window.onActiveChanged: noteWriting()
    onIsFilmChanged: {
        field = null
        // A field that is gone would go on taking what is typed.
        if (isFilm)
            film.focus = true
    }
    // The keys of whoever was writing there belong to the player again.
    onIsChatBesideFilmChanged: if (!isChatBesideFilm) film.forceActiveFocus()

    Behavior on chatProgress {
        enabled: layout.isFilm && layout.isSettled

        NumberAnimation {
            duration: Motion.duration(300)
            easing: Theme.curveOut
        }
    }

    // Not below the film, where each of its pictures would paint it again.
    Rectangle {
        x: layout.isWide || layout.isFilm ? film.width : 0
        y: layout.isWide || layout.isFilm ? 0 : film.height
        width: layout.width - x
        height: layout.height - y
        color: Theme.surface
    }
    Image {
        id: background

        readonly property real level: layout.page.background.level

        anchors.fill: parent
        visible: !layout.room.isFullscreen && status === Image.Ready
        source: layout.page.background.picture
        fillMode: Image.PreserveAspectCrop
        asynchronous: true

        Rectangle {
            anchors.fill: parent
            gradient: Gradient {
                GradientStop { position: 0; color: Qt.alpha(Theme.scrim, 0.35 + 0.3 * background.level) }
                GradientStop { position: 0.3; color: Qt.alpha(Theme.scrim, 0.2 * background.level) }
                GradientStop { position: 1; color: Qt.alpha(Theme.scrim, 0.15 + 0.4 * background.level) }
            }
        }
    }
    RoomSidePanel {
        id: panel

        page: layout.page
        x: layout.isWide ? layout.filmSize.width : 0
        y: layout.isWide ? 0 : layout.filmSize.height
        width: layout.width - x
        height: Math.max(0, layout.height - y)
        topInset: layout.isWide ? DesktopWindow.topInset : 0
        visible: !layout.isFilm
        // Out of the chat, to the film.
        Keys.onEscapePressed: event => {
            event.accepted = !isInfoOpen
            if (event.accepted)
                film.forceActiveFocus()
        }
    }
    RoomPlayerArea {
        id: film

        page: layout.page
        focus: true
        width: layout.isFilm ? layout.width - layout.chatProgress * layout.sidebarWidth : layout.filmSize.width
        height: layout.isFilm ? layout.height : layout.filmSize.height
        canOpenChat: layout.isFilm && !DesktopWindow.isMini
        isChatOpen: layout.isChatOpen
        onChatWanted: isOpen => layout.isChatOpen = isOpen
    }
    Item {
        id: sidebar

        anchors.right: parent.right
        width: layout.chatProgress * layout.sidebarWidth
        height: parent.height
        clip: true
        visible: layout.isFilm && layout.chatProgress > 0.001

        FullscreenChatPanel {
            id: sideChat

            width: layout.sidebarWidth
            height: parent.height
            chat: layout.page.chat
            isOpen: layout.isChatBesideFilm
            onCollapsed: layout.isChatOpen = false
        }
    }
    // After a click on a button beside the film the space bar still pauses it, and does not press that button again.
    Item {
        anchors.fill: layout.isFilm ? sidebar : panel

        PointHandler {
            onActiveChanged: {
                if (active)
                    layout.rememberField()
                else
                    Qt.callLater(layout.returnKeys)
            }
        }
    }
    RoomNotices {
        anchors.fill: parent
        room: layout.room
    }
}
