import QtQuick
import Kivora.Ui

/// A person: the picture, and the initial of the name until it is there or when there is none.
///
///     Avatar { name: member.username; source: member.avatarUrl; size: 32 }
///
/// `ringWidth` draws a ring around it, inside `size`, for avatars that lie on each other or on a picture.
Item {
    id: avatar

    required property string name
    property string source
    /// See PictureItem.
    property bool isChosenFile: false
    property real size: 40
    /// Behind the initial.
    property color color: Theme.primaryContainer
    property color textColor: Qt.colorEqual(color, Theme.primaryContainer) ? Theme.onPrimaryContainer
                            : color.hslLightness > 0.6 ? "#DE000000" : "white"
    property real ringWidth: 0
    property color ringColor: Theme.surface

    implicitWidth: size
    implicitHeight: size
    Accessible.role: Accessible.Graphic
    Accessible.name: name

    Rectangle {
        anchors.fill: parent
        visible: avatar.ringWidth > 0
        radius: width / 2
        color: avatar.ringColor
    }
    RemoteImage {
        anchors { fill: parent; margins: avatar.ringWidth }
        radius: width / 2
        source: avatar.source
        isChosenFile: avatar.isChosenFile
        mayChange: true
        placeholder: letter
        errorView: letter
        Accessible.ignored: true
    }
    Component {
        id: letter

        Rectangle {
            radius: width / 2
            color: avatar.color

            AppText {
                anchors.centerIn: parent
                text: Initial.of(avatar.name)
                font.pixelSize: Math.round(parent.height * 0.42)
                font.weight: Font.DemiBold
                color: avatar.textColor
                Accessible.ignored: true
            }
        }
    }
}
