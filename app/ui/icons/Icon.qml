import QtQuick
import Kivora.Ui

/// A Material icon by its name: Icon { name: "search" }
///
/// `isOutlined` takes the outlined drawing, `size` is the edge in pixels. An icon beside a text says nothing
/// to screen readers; one that stands alone gets its meaning in `label`.
Text {
    id: root

    property string name
    property bool isOutlined: false
    property int size: 24
    property string label

    text: IconFont.glyph(name, isOutlined)
    textFormat: Text.PlainText
    color: Theme.onSurfaceVariant
    font.family: IconFont.family(name, isOutlined)
    font.pixelSize: size
    lineHeightMode: Text.FixedHeight
    lineHeight: size
    width: size
    height: size
    horizontalAlignment: Text.AlignHCenter
    verticalAlignment: Text.AlignVCenter
    Accessible.ignored: label === ""
    Accessible.role: Accessible.Graphic
    Accessible.name: label
}
