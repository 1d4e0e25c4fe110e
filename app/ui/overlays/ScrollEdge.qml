import QtQuick
import Kivora.Ui

/// The line at an edge behind which there is more to scroll to.
Rectangle {
    width: parent.width
    height: 1
    color: Theme.outlineVariant
}
