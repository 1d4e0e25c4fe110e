import QtQuick
import Kivora.Ui

/// The ground on which a chart stands. It is one thing to screen readers.
SurfaceCard {
    required property string description

    padding: 12
    radius: 10
    color: Qt.alpha(Theme.surfaceContainerHighest, 0.25)
    Accessible.role: Accessible.Chart
    Accessible.name: description
}
