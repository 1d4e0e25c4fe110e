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

        Avatar {
            name: card.accessibleName
            source: AuthSession.avatarUrl
            size: 56
            Accessible.ignored: true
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
