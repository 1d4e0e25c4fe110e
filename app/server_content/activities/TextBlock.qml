import QtQuick
import Kivora.Ui

/// A paragraph in the service's own style.
AppText {
    required property var block
    required property bool isCompact

    text: block.body ?? ""
    visible: text !== ""
    color: block.color ?? Theme.textColor
    font.pixelSize: block.fontSize ?? 14
    font.weight: block.isBold ? Font.Bold : Font.Normal
    lineHeight: 1.6
    wrapMode: Text.Wrap
    horizontalAlignment: block.align === "center" ? Text.AlignHCenter
                       : block.align === "right" ? Text.AlignRight
                       : block.align === "justify" ? Text.AlignJustify : Text.AlignLeft
}
