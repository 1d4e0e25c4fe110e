import QtQuick
import Kivora.Ui

/// The main action of a list, over its lower right corner.
TonalButton {
    id: button

    implicitHeight: 56
    leftPadding: 20
    radius: Theme.radiusLarge

    SoftShadow { radius: button.radius }
}
