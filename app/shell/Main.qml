import QtQuick
import Kivora.Ui

Window {
    width: 1280
    height: 820
    visible: true
    color: Theme.surface
}
