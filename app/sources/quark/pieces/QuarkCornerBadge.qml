import QtQuick
import Kivora.Ui

/// A word in the corner of a picture. Dark in every theme, since it lies on one.
Rectangle {
    id: badge

    property string text

    visible: text !== ""
    implicitWidth: label.implicitWidth + 12
    implicitHeight: 18
    radius: 6
    color: "#9e000000"

    AppText {
        id: label

        anchors.centerIn: parent
        text: badge.text
        color: "white"
        font.pixelSize: 11
        font.weight: Font.ExtraBold
        Accessible.ignored: true
    }
}
