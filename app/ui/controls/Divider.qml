import QtQuick
import Kivora.Ui

/// A thin line between things: Divider { width: parent.width }, or upright with `isVertical`.
Rectangle {
    property bool isVertical: false

    implicitWidth: isVertical ? 1 : 100
    implicitHeight: isVertical ? 24 : 1
    color: Theme.outlineVariant
}
