import QtQuick
import Kivora.Player
import Kivora.Ui

/// In place of rows that there are none of.
AppText {
    width: parent?.width ?? 0
    height: visible ? 40 : 0
    leftPadding: 12
    color: PlayerColours.quietContent
    font.pixelSize: 13
    verticalAlignment: Text.AlignVCenter
}
