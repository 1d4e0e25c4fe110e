import QtQuick
import Kivora.Ui

/// One part of the gallery. Its samples flow from left to right:
/// Section { title: "Buttons"; Sample { label: "busy"; FilledButton { text: "…"; isBusy: true } } }
Column {
    id: root

    property string title
    /// In pictures menus are open from the start.
    property bool isPicture: false
    default property alias samples: flow.data

    spacing: 16

    AppText {
        text: root.title
        font: Theme.titleLarge
    }
    Flow {
        id: flow
        width: root.width
        spacing: 24
    }
}
