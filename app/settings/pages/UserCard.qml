import QtQuick
import QtQuick.Layouts
import Kivora.Core
import Kivora.SettingsPages
import Kivora.Ui

/// Who is signed in; it leads to their profile.
PressableCard {
    id: card

    required property SettingsPage page

    isTappable: page.canOpenProfile
    accessibleName: AuthSession.username || "User"
    onClicked: page.openProfile()

    RowLayout {
        spacing: 16

        RemoteImage {
            implicitWidth: 56
            implicitHeight: 56
            radius: 28
            source: AuthSession.avatarUrl
            placeholder: letter
            errorView: letter

            Component {
                id: letter

                Rectangle {
                    radius: width / 2
                    color: Theme.primaryContainer

                    AppText {
                        anchors.centerIn: parent
                        text: card.page.userInitial
                        font: Theme.headlineSmall
                        color: Theme.onPrimaryContainer
                    }
                }
            }
        }
        ColumnLayout {
            Layout.fillWidth: true
            spacing: 2

            AppText {
                Layout.fillWidth: true
                text: card.accessibleName
                font: Theme.titleLarge
            }
            AppText {
                Layout.fillWidth: true
                visible: text
                text: AuthSession.email
                color: Theme.onSurfaceVariant
            }
        }
        Icon {
            visible: card.isTappable
            name: "chevron_right"
            size: 20
        }
    }
}
