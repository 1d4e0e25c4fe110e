import QtQuick
import Kivora.Ui

/// What is written for machines, to read, select and copy: CodeBox { width: parent.width; text: page.json }
SurfaceCard {
    id: box

    required property string text

    radius: Theme.radiusMedium
    color: Tones.chip

    SelectableText {
        text: box.text
        font { family: "monospace"; pixelSize: 12 }
        wrapMode: TextEdit.WrapAnywhere
    }
}
