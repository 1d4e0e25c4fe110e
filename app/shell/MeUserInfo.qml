import QtQuick
import QtQuick.Layouts
import Kivora.Core
import Kivora.Shell
import Kivora.Ui

/// The signed-in person, with the ways to their own page and to its editor.
Item {
    id: info

    required property MePage page

    implicitHeight: person.implicitHeight

    TileInk {
        id: person

        x: 12
        width: parent.width - 2 * x
        padding: 8
        radius: Theme.radiusLarge
        text: AuthSession.username
        isTappable: info.page.hasProfile
        onClicked: info.page.openOwnProfile()

        RowLayout {
            spacing: 12

            Avatar {
                size: 74
                ringWidth: 2
                ringColor: Qt.alpha("white", 0.4)
                name: AuthSession.username
                source: AuthSession.avatarUrl
                Accessible.ignored: true
            }
            ColumnLayout {
                Layout.fillWidth: true
                spacing: 4

                AppText {
                    Layout.fillWidth: true
                    text: AuthSession.username
                    color: "white"
                    font.pixelSize: 20
                    font.weight: Font.Bold
                }
                AppText {
                    Layout.fillWidth: true
                    visible: text !== ""
                    text: AuthSession.email
                    color: Qt.alpha("white", 0.78)
                }
                MeAdminChip { visible: AuthSession.isAdmin }
            }
            Item { implicitWidth: edit.width }
            Rectangle {
                visible: info.page.hasProfile
                implicitWidth: 32
                implicitHeight: 32
                radius: 16
                color: Qt.alpha("white", 0.16)

                Icon {
                    anchors.centerIn: parent
                    name: "arrow_forward"
                    size: 18
                    color: "white"
                }
            }
        }
    }
    IconButton {
        id: edit

        anchors {
            right: parent.right
            rightMargin: person.x + person.padding + (info.page.hasProfile ? 32 + 12 : 0)
            verticalCenter: parent.verticalCenter
        }
        visible: Navigator.knows("ProfileEditPage")
        size: 36
        iconName: "edit"
        iconSize: 18
        text: AppStrings.text("编辑资料", "Edit profile")
        contentColor: "white"
        containerColor: Qt.alpha("white", 0.22)
        onClicked: info.page.openProfileEditor()
    }
}
