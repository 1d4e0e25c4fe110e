import QtQuick
import QtQuick.Layouts
import Kivora.BilibiliPages
import Kivora.Ui

/// Videos and series of bilibili: found by link or name, played, and taken into a room.
AppPage {
    id: view

    property string link
    readonly property bool hasResult: page.hasResult
    readonly property bool isSignedIn: page.isSignedIn

    function takeFocus(): void { hasResult ? result.takeFocus() : start.takeFocus() }

    title: page.hasResult ? "解析结果" : "B站解析"
    scroller: page.hasResult ? result : start
    onHasResultChanged: takeFocus()
    // What was pressed for it has gone.
    onIsSignedInChanged: Qt.callLater(takeFocus)
    actions: [
        TextButton {
            // The page it begins with has a card for that.
            visible: page.hasResult && !page.isSignedIn
            iconName: "qr_code_scanner"
            text: "登录"
            onClicked: page.login()
        },
        BilibiliAccountChip {
            visible: page.isSignedIn
            userName: page.userName
            onLogoutRequested: page.logout()
        }
    ]

    BilibiliParsePage { id: page; linkText: view.link.trim() }

    // "Back" leads from what was found to where it was asked for.
    Binding {
        target: view.route
        property: "holdsBack"
        value: page.hasResult
    }
    Connections {
        target: view.route
        function onBackRequested(): void { page.leaveResult() }
    }

    BilibiliStart {
        id: start

        visible: !page.hasResult
        page: page
    }
    BilibiliResult {
        id: result

        visible: page.hasResult
        page: page
    }
}
