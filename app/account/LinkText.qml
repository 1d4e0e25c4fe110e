import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// A link inside a line of text.
T.AbstractButton {
    id: link

    implicitWidth: implicitContentWidth
    implicitHeight: implicitContentHeight
    Accessible.role: Accessible.Link
    Accessible.name: text

    EnterPresses {}

    background: FocusRing {
        control: link
        radius: 4
    }
    contentItem: AppText {
        text: link.text
        color: Theme.primary
        font.pixelSize: Theme.bodyMedium.pixelSize
        font.weight: Font.Medium
        font.underline: true
    }
    HandCursor {}
}
