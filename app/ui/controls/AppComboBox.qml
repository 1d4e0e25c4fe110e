import QtQml.Models
import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// One choice out of a list that is too long to show: AppComboBox { label: "清晰度"; model: ["1080P", "720P"] }
///
/// `icons` holds the names of the entries' icons, in their order.
T.ComboBox {
    id: root

    property string label
    property string leadingIcon
    property var icons: []

    implicitWidth: 200
    implicitHeight: label !== "" ? 56 : 48
    leftPadding: leadingIcon !== "" ? 48 : 16
    rightPadding: 44
    topPadding: label !== "" ? 22 : 0
    bottomPadding: label !== "" ? 4 : 0
    font: Theme.bodyLarge
    hoverEnabled: true
    Accessible.name: label !== "" ? label : displayText
    Keys.onReturnPressed: popup.open()
    Keys.onEnterPressed: popup.open()

    background: FieldBackground {
        label: root.label
        hasFocus: root.visualFocus || root.popup.visible
        isHovered: root.hovered
        isRaised: root.displayText !== ""
        textX: root.leftPadding
        enabled: root.enabled
    }
    contentItem: AppText {
        text: root.displayText
        font: root.font
        color: root.enabled ? Theme.textColor : Qt.alpha(Theme.onSurface, 0.38)
        verticalAlignment: Text.AlignVCenter
    }
    indicator: Icon {
        x: root.width - width - 12
        y: (root.height - height) / 2
        name: "arrow_drop_down"
        rotation: root.popup.visible ? 180 : 0
        color: root.enabled ? Theme.onSurfaceVariant : Qt.alpha(Theme.onSurface, 0.38)
        Behavior on rotation { NumberAnimation { duration: Theme.durationShort } }
    }

    Icon {
        x: 14
        y: (root.height - height) / 2
        visible: root.leadingIcon !== ""
        name: root.leadingIcon
        size: 22
        color: root.enabled ? Theme.onSurfaceVariant : Qt.alpha(Theme.onSurface, 0.38)
    }

    delegate: T.ItemDelegate {
        id: entry

        required property var model
        required property int index

        width: ListView.view?.width ?? 0
        height: 44
        leftPadding: 16
        rightPadding: 16
        text: root.textRole ? model[root.textRole] : model.modelData
        highlighted: root.highlightedIndex === index
        hoverEnabled: true
        background: Rectangle {
            color: root.currentIndex === entry.index ? Theme.secondaryContainer : Theme.onSurface
            opacity: root.currentIndex === entry.index ? 1 : entry.highlighted ? 0.08 : 0
        }
        contentItem: Item {
            id: words

            readonly property color ink: root.currentIndex === entry.index ? Theme.onSecondaryContainer : Theme.onSurface

            Icon {
                anchors.verticalCenter: parent.verticalCenter
                visible: name !== ""
                name: root.icons[entry.index] ?? ""
                size: 20
                color: words.ink
            }
            AppText {
                anchors { fill: parent; leftMargin: root.icons.length > 0 ? 32 : 0 }
                text: entry.text
                color: words.ink
                verticalAlignment: Text.AlignVCenter
            }
        }
    }
    popup: T.Popup {
        y: root.height + 4
        width: root.width
        height: Math.min(contentItem.implicitHeight + 16, 320)
        verticalPadding: 8
        margins: 8
        enter: Transition { NumberAnimation { property: "opacity"; from: 0; to: 1; duration: Theme.durationShort } }
        exit: Transition { NumberAnimation { property: "opacity"; to: 0; duration: Theme.durationShort } }
        background: Rectangle {
            radius: Theme.radiusMedium
            color: Theme.surfaceContainer

            SoftShadow { radius: parent.radius }
        }
        contentItem: ListView {
            implicitHeight: contentHeight
            clip: true
            model: root.delegateModel
            currentIndex: root.highlightedIndex
            boundsBehavior: Flickable.StopAtBounds
            T.ScrollBar.vertical: AppScrollBar {}
        }
    }
}
