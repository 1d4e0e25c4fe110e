import QtQuick
import Kivora.Ui

/// A piece of the product name in its own letters. The box is 1.15 times as high as the letters are large.
Item {
    id: root

    property real size: 26
    property alias text: letters.text
    property alias color: letters.color

    implicitWidth: letters.implicitWidth
    implicitHeight: 1.15 * size

    // Six letters of Noto Sans CJK Black. All of it would take 8 MB, so no other text is as heavy.
    FontLoader {
        id: blackLetters
        source: "qrc:/qt/qml/Kivora/Ui/assets/wordmark.otf"
    }
    AppText {
        id: letters
        anchors.baseline: parent.top
        anchors.baselineOffset: 0.92 * root.size
        color: Theme.textColor
        elide: Text.ElideNone
        font.pixelSize: root.size
        font.family: blackLetters.name
        font.letterSpacing: -root.size / 26
    }
}
