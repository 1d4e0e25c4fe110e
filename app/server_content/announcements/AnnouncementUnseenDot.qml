import QtQuick
import Kivora.Ui

/// Nobody has read it here yet.
Rectangle {
    implicitWidth: 8
    implicitHeight: 8
    radius: 4
    color: Theme.primary
    Accessible.role: Accessible.Indicator
    Accessible.name: "未读"
}
