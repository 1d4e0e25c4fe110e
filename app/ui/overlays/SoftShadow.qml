import QtQuick
import Kivora.Ui

/// The shadow below something that floats: it fills its parent, drawn under it. `blur` is how far it fades out,
/// `drop` how far down it falls.
ShadowPainter {
    anchors.fill: parent
    z: -1
    color: Theme.shadow
}
