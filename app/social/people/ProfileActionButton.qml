import QtQuick
import Kivora.Ui

/// A small button over a picture.
BaseButton {
    implicitHeight: 36
    leftPadding: 6
    rightPadding: 6
    radius: 18
    contentColor: "white"
    font { family: Theme.labelLarge.family; pixelSize: 11; weight: Font.DemiBold }
}
