import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// The one thing to do, and below it the others side by side: QuarkActionButtons { primary: FilledButton { … }
/// TonalButton { … } TonalButton { … } }
ColumnLayout {
    id: block

    required property Item primary
    default property alias others: row.data

    spacing: 8
    Component.onCompleted: {
        primary.parent = first
        primary.anchors.fill = first
    }

    Item {
        id: first

        Layout.fillWidth: true
        implicitHeight: 48
    }
    GridLayout {
        id: row

        Layout.fillWidth: true
        visible: children.length > 0
        // Their words have room.
        columns: block.width < 420 ? 2 : 4
        columnSpacing: 8
        rowSpacing: 8
    }
}
