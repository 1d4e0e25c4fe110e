import QtQuick
import Kivora.Ui

/// A word in front of a banner or card.
PillBadge {
    required property color tint

    radius: height / 2
    color: Qt.alpha(tint, 0.14)
    textColor: tint
}
