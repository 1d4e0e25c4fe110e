import QtQuick
import Kivora.Ui

/// A picture from the network or from the program itself, with something in its place until it is there
/// and when it cannot be had:
///
///     RemoteImage { source: user.avatar; width: 40; height: 40; radius: 20 }
///
/// It needs a size of its own and reads the picture at that size. See PictureItem for headers, cacheKey,
/// maxBytes and isCropped.
PictureItem {
    id: image

    /// Shown while the picture loads; a quiet surface when there is none.
    property Component placeholder
    /// Shown when it cannot be had.
    property Component errorView: Item {
        Icon {
            anchors.centerIn: parent
            name: "broken_image"
            size: Math.max(12, Math.min(32, image.width / 2, image.height / 2))
            color: Theme.onSurfaceVariant
        }
    }

    fadeDuration: Theme.durationMedium
    Accessible.role: Accessible.Graphic

    Rectangle {
        anchors.fill: parent
        z: -1
        visible: !image.isShown && !stand.active || image.status === PictureItem.Error
        radius: image.radius
        color: Theme.surfaceContainerHighest
    }
    Loader {
        id: stand
        anchors.fill: parent
        z: -1
        active: image.status === PictureItem.Error || (image.placeholder && !image.isShown)
        sourceComponent: image.status === PictureItem.Error ? image.errorView : image.placeholder
    }
}
