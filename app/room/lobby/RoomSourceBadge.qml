import QtQuick
import Kivora.Ui

/// Says where a room's video comes from.
TiltedTagBadge {
    required property string tag

    color: {
        switch (tag) {
        case "quark":
        case "pan123":
        case "uc":
        case "webdav":
            return Theme.primary
        case "bilibili":
            return Theme.tertiary
        case "anime":
            return Theme.secondary
        case "emby":
            return Qt.tint(Theme.tertiary, Qt.alpha(Theme.secondary, 0.5))
        default:
            return Theme.onSurfaceVariant
        }
    }
}
