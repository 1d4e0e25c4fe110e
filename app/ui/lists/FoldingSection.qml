import QtQuick
import Kivora.Ui

/// A part of a page that few people need: its title shows and hides it. What is inside is made when it is first
/// unfolded.
///
///     FoldingSection {
///         title: "详细配置"
///         isOpen: page.showsDetails
///         onToggled: page.showsDetails = !isOpen
///         Column { … }
///     }
Column {
    id: section

    default property Component content
    property alias title: head.title
    property alias subtitle: head.subtitle
    property alias iconName: head.iconName
    required property bool isOpen

    signal toggled

    ActionTile {
        id: head

        // In line with what stands around it; the ink reaches a little further.
        x: -8
        width: section.width + 16
        horizontalPadding: 8
        radius: Theme.radiusMedium
        Accessible.checkable: true
        Accessible.checked: section.isOpen
        onClicked: section.toggled()

        Icon {
            name: "expand_more"
            color: Theme.onSurfaceVariant
            rotation: section.isOpen ? 180 : 0

            Behavior on rotation { NumberAnimation { duration: Theme.durationMedium } }
        }
    }
    Loader {
        width: section.width
        active: section.isOpen || item
        visible: section.isOpen
        sourceComponent: section.content
    }
}
