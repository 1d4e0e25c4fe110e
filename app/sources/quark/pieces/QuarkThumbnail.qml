import QtQuick
import Kivora.Quark
import Kivora.QuarkPieces
import Kivora.Ui

/// The picture that the drive has of a file, or a film strip in its place.
RemoteImage {
    id: thumbnail

    required property var entry
    property string iconName: "movie"
    readonly property Component sign: Rectangle {
        radius: thumbnail.radius
        color: Tones.chip

        Icon {
            anchors.centerIn: parent
            name: thumbnail.iconName
            size: 22
            color: Theme.onSurfaceVariant
        }
    }

    source: entry.thumbnailUrl
    // Addresses are signed anew each time; the file stays the same.
    cacheKey: entry.thumbnailUrl !== "" ? "quark-thumb-" + entry.fid : ""
    headers: QuarkMedia.headersFor(entry.thumbnailUrl)
    fadeDuration: Motion.duration(180)
    placeholder: sign
    errorView: sign
    Accessible.ignored: true
}
