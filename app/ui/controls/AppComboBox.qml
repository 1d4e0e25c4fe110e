import QtQml.Models
import QtQuick
import QtQuick.Templates as T
import Kivora.Core
import Kivora.Ui

/// One choice out of a list that is too long to show: AppComboBox { label: "清晰度"; model: ["1080P", "720P"] }
///
/// `icons` holds the names of the entries' icons, in their order. `placeholderText` stands in it while nothing is
/// chosen.
T.ComboBox {
    id: root

    property string label
    property string placeholderText
    property string helperText
    property string errorText
    property string leadingIcon
    property var icons: []
    /// The key that opens the list would close it again when it is let go.
    property bool ignoresRelease: false

    function openByKey(): void {
        ignoresRelease = !popup.visible
        popup.open()
    }

    implicitWidth: 200
    implicitHeight: (label !== "" ? 56 : 48) + note.implicitHeight
    leftPadding: leadingIcon !== "" ? 48 : 16
    rightPadding: 44
    topPadding: label !== "" ? 22 : 0
    bottomPadding: note.implicitHeight + (label !== "" ? 4 : 0)
    bottomInset: note.implicitHeight
    font: Theme.bodyLarge
    hoverEnabled: true
    Accessible.name: label !== "" ? label : displayText
    Accessible.description: errorText !== "" ? errorText : helperText
    Keys.onReturnPressed: openByKey()
    Keys.onEnterPressed: openByKey()
    Keys.onReleased: event => {
        event.accepted = ignoresRelease
        ignoresRelease = false
    }

    background: FieldBackground {
        label: root.label
        hasFocus: root.visualFocus || root.popup.visible
        isHovered: root.hovered
        hasError: root.errorText !== ""
        isRaised: choice.text !== ""
        textX: root.leftPadding
        enabled: root.enabled
    }
    contentItem: AppText {
        id: choice

        text: root.displayText !== "" ? root.displayText : root.placeholderText
        font: root.font
        color: !root.enabled ? Qt.alpha(Theme.onSurface, 0.38)
             : root.displayText !== "" ? Theme.textColor : Theme.onSurfaceVariant
        verticalAlignment: Text.AlignVCenter
    }
    indicator: Icon {
        x: root.width - width - 12
        y: (root.height - root.bottomInset - height) / 2
        name: "arrow_drop_down"
        rotation: root.popup.visible ? 180 : 0
        color: root.enabled ? Theme.onSurfaceVariant : Qt.alpha(Theme.onSurface, 0.38)
        Behavior on rotation { NumberAnimation { duration: Theme.durationShort } }
    }

    Icon {
        x: 14
        y: (root.height - root.bottomInset - height) / 2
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
        // A click beside the list closes that alone, and so does one on the field.
        modal: true
        dim: false
        closePolicy: T.Popup.CloseOnEscape | T.Popup.CloseOnPressOutside
        y: root.height - root.bottomInset + 4
        width: root.width
        height: Math.min(contentItem.implicitHeight + 16, 320)
        verticalPadding: 8
        margins: 8
        onAboutToShow: {
            QuietMoments.menuOpened(root.popup)
            DoubleClickGuard.swallowSecondPress()
        }
        onAboutToHide: DoubleClickGuard.swallowSecondPress()
        onClosed: QuietMoments.menuClosed(root.popup)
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

    FieldNote {
        id: note
        anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
        helperText: root.helperText
        errorText: root.errorText
    }
}
