import QtQuick
import Kivora.Ui

/// Says where a room's video comes from.
TiltedTagBadge {
    /// VideoSource::tone.
    required property string tone

    color: {
        switch (tone) {
        case "drive":
            return Theme.primary
        case "site":
            return Theme.tertiary
        case "anime":
            return Theme.secondary
        case "server":
            return Qt.tint(Theme.tertiary, Qt.alpha(Theme.secondary, 0.5))
        default:
            return Theme.onSurfaceVariant
        }
    }
}
