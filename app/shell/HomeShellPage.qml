import QtQuick
import Kivora.Core
import Kivora.Ui

/// The home page.
AppPage {
    hasBar: false
    title: "Kivora"

    Column {
        anchors.centerIn: parent
        spacing: 16

        AppText {
            anchors.horizontalCenter: parent.horizontalCenter
            text: AuthSession.username + " · " + AuthSession.email
            font: Theme.titleLarge
        }
        TextButton {
            anchors.horizontalCenter: parent.horizontalCenter
            text: AppStrings.text("换绑邮箱", "Change e-mail")
            onClicked: Navigator.show("ChangeEmailPage", {email: AuthSession.email})
        }
    }
}
