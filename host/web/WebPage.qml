import QtQuick
import QtWebEngine

Window {
    id: window

    required property QtObject page
    required property WebEngineProfile profile
    property alias zoom: view.zoomFactor

    function load(address: string) {
        view.url = address
    }
    function show(html: string, address: string) {
        view.loadHtml(html, address)
    }
    function run(script: string, run: int) {
        view.runJavaScript(script, result => page.onScriptDone(run, JSON.stringify(result) ?? "null"))
    }
    // The page takes the keyboard: at its first field, at its last one, or where it had it.
    function enter(direction: int) {
        view.forceActiveFocus(direction > 0 ? Qt.TabFocusReason : direction < 0 ? Qt.BacktabFocusReason
                                                                                : Qt.OtherFocusReason)
    }

    function leave() {
        nowhere.forceActiveFocus()
    }

    width: 1280
    height: 800

    Item {
        id: nowhere
        focus: true
    }
    // Tab leaves the page to one of these two.
    Item {
        activeFocusOnTab: true
        onActiveFocusChanged: if (activeFocus) window.page.onFocusLeft(false)
    }
    Item {
        width: window.width
        height: window.height
        Keys.onPressed: event => window.page.onKeyIgnored(event.key, event.modifiers)

        WebEngineView {
            id: view

            width: window.width
            height: window.height
            activeFocusOnTab: true
            profile: window.profile
            audioMuted: !window.page.isShown
            settings.playbackRequiresUserGesture: false
            settings.focusOnNavigationEnabled: false
            // A page may not start other programs.
            settings.unknownUrlSchemePolicy: WebEngineSettings.DisallowUnknownUrlSchemes
            settings.showScrollBars: window.page.isShown
            Component.onCompleted: userScripts.collection = [{
                name: "kivora",
                sourceCode: window.page.script,
                injectionPoint: WebEngineScript.DocumentCreation,
                worldId: WebEngineScript.MainWorld,
                runsOnSubFrames: true
            }]

            onUrlChanged: window.page.onAddress(url)
            onTitleChanged: window.page.onTitle(title)
            onCanGoBackChanged: window.page.onHistory(canGoBack, canGoForward)
            onCanGoForwardChanged: window.page.onHistory(canGoBack, canGoForward)
            onLoadingChanged: info => window.page.onLoading(info.status, info.errorDomain, info.errorCode)
            onJavaScriptConsoleMessage: (level, message) => window.page.onConsole(message)
            onRenderProcessTerminated: window.page.onCrash()

            // Only what a person asked for by a click opens a window, and that takes the place of the page.
            onNewWindowRequested: request => {
                if (window.page.isShown && request.userInitiated)
                    view.url = request.requestedUrl
            }
            onFullScreenRequested: request => {
                request.accept()
                window.page.onFullScreen(request.toggleOn)
            }
            onFeaturePermissionRequested: (origin, feature) => view.grantFeaturePermission(origin, feature, false)
            onRegisterProtocolHandlerRequested: request => request.reject()
            onContextMenuRequested: request => request.accepted = true
            onTooltipRequested: request => request.accepted = true
            onTouchSelectionMenuRequested: request => request.accepted = true
            // What a page has to say is read without having to answer; questions are declined.
            onJavaScriptDialogRequested: request => {
                request.accepted = true
                if (request.type === JavaScriptDialogRequest.DialogTypeAlert)
                    notice.show(request.message)
                request.dialogReject()
            }
            onAuthenticationDialogRequested: request => {
                request.accepted = true
                request.dialogReject()
            }
            onColorDialogRequested: request => {
                request.accepted = true
                request.dialogReject()
            }
            onFileDialogRequested: request => {
                request.accepted = true
                request.dialogReject()
            }
        }
    }
    Item {
        activeFocusOnTab: true
        onActiveFocusChanged: if (activeFocus) window.page.onFocusLeft(true)
    }
    Rectangle {
        id: notice

        function show(message: string) {
            label.text = message
            visible = true
            reading.restart()
        }

        anchors { top: parent.top; topMargin: 12 * view.zoomFactor; horizontalCenter: parent.horizontalCenter }
        width: label.width + 32 * view.zoomFactor
        height: label.height + 20 * view.zoomFactor
        radius: 12 * view.zoomFactor
        visible: false
        color: "#323232"

        Text {
            id: label

            anchors.centerIn: parent
            width: Math.min(implicitWidth, window.width - 64 * view.zoomFactor)
            textFormat: Text.PlainText
            wrapMode: Text.Wrap
            maximumLineCount: 6
            elide: Text.ElideRight
            color: "white"
            font.pixelSize: 14 * view.zoomFactor
        }
        Timer {
            id: reading

            interval: 6000
            onTriggered: notice.visible = false
        }
    }
}
