import QtQuick
import Kivora.Ui

/// A picture with a line below it.
Column {
    id: picture

    required property var block
    required property bool isCompact

    signal acted(var action)

    spacing: 8

    PressableCard {
        width: parent.width
        implicitHeight: picture.block.height ?? (picture.isCompact ? 140 : 210)
        radius: 16
        padding: 0
        text: picture.block.caption ?? ""
        isTappable: picture.block.action !== undefined
        onClicked: picture.acted(picture.block.action)

        RemoteImage {
            radius: 16
            source: picture.block.image
            errorView: Item {}
        }
    }
    AppText {
        width: parent.width
        visible: text !== ""
        text: picture.block.caption ?? ""
        color: Theme.onSurfaceVariant
        font.pixelSize: 12
        wrapMode: Text.Wrap
    }
}
