import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T
import Kivora.Ui

/// Who is signed in to bilibili, and the way out.
T.AbstractButton {
    id: chip

    required property string userName

    signal logoutRequested

    implicitWidth: Math.min(implicitContentWidth, 148) + leftPadding + rightPadding
    implicitHeight: 40
    leftPadding: 4
    rightPadding: 14
    hoverEnabled: true
    focusPolicy: Qt.StrongFocus
    Accessible.role: Accessible.ButtonMenu
    Accessible.name: "B 站账号"
    Accessible.description: userName
    onClicked: menu.popup(chip, 0, height + 4)

    EnterPresses {}
    HandCursor {}

    AppToolTip {
        text: "B 站账号"
        visible: (chip.hovered || chip.visualFocus) && !chip.down && !menu.visible
    }
    AppMenu {
        id: menu

        MenuOptionItem { enabled: false; text: "已登录: " + chip.userName }
        MenuOptionItem {
            iconName: "logout"
            text: "退出登录"
            onTriggered: chip.logoutRequested()
        }
    }
    background: Rectangle {
        radius: height / 2
        color: Theme.surfaceContainerHigh

        StateLayer { control: chip; radius: parent.radius; color: Theme.onSurface }
        FocusRing { control: chip; radius: parent.radius + 3 }
    }
    contentItem: RowLayout {
        spacing: 8

        Avatar { name: chip.userName; size: 32; Accessible.ignored: true }
        AppText {
            Layout.fillWidth: true
            text: chip.userName
            elide: Text.ElideRight
            maximumLineCount: 1
            Accessible.ignored: true
        }
    }
}
