import QtQuick
import Kivora.Ui

/// What a file is, by its colour and picture; `kind` is a member of FileKind.
Rectangle {
    id: square

    required property string kind
    readonly property string iconName: look[0]

    // Each is readable on its own tint, in light and dark.
    readonly property var look: ({
        folder: ["folder", "#B26A00", "#FFC773"],
        video: ["video_file", "#1565C0", "#90CAF9"],
        image: ["image", "#2E7D32", "#A5D6A7"],
        audio: ["audio_file", "#7B1FA2", "#CE93D8"],
        document: ["description", "#C2410C", "#FFAB91"],
        other: ["insert_drive_file", "#546E7A", "#B0BEC5"]
    })[kind]
    readonly property color tint: look[Theme.isDark ? 2 : 1]

    implicitWidth: 44
    implicitHeight: 44
    radius: 14
    color: Qt.alpha(tint, 0.14)

    Icon {
        anchors.centerIn: parent
        name: square.iconName
        size: 22
        color: square.tint
    }
}
