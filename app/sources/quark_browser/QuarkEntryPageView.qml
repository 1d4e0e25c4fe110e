import QtQuick
import Kivora.QuarkBrowser
import Kivora.Ui

/// The way into the drive for those who come for the first time.
AppPage {
    id: view

    title: "夸克云盘"

    QuarkEntryPage {
        id: page
        onCloseRequested: view.route.close()
    }
    LoadingSpinner {
        anchors.centerIn: parent
        visible: page.isChecking
    }
    EmptyStateView {
        anchors.fill: parent
        visible: page.problem !== ""
        iconName: "cloud"
        title: page.problem

        FilledButton {
            focus: true
            iconName: "login"
            text: "登录夸克云盘"
            onClicked: page.signIn()
        }
    }
}
