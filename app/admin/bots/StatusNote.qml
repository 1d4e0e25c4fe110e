import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T
import Kivora.Core
import Kivora.Ui

/// How things stand, on a ground of its own.
T.Control {
    id: note

    required property string text
    property int tone: SnackTone.info
    readonly property color toneColor: tone === SnackTone.success ? Theme.primary
                                     : tone === SnackTone.error ? Theme.error : Theme.onSurfaceVariant

    padding: 12
    implicitWidth: implicitContentWidth + leftPadding + rightPadding
    implicitHeight: implicitContentHeight + topPadding + bottomPadding
    Accessible.role: Accessible.StaticText
    Accessible.name: text

    background: Rectangle {
        radius: Theme.radiusMedium
        color: Qt.alpha(note.toneColor, 0.08)
    }
    contentItem: RowLayout {
        spacing: 10

        Icon {
            Layout.alignment: Qt.AlignTop
            name: note.tone === SnackTone.success ? "check_circle" : note.tone === SnackTone.error ? "warning" : "info"
            size: 20
            color: note.toneColor
        }
        AppText {
            Layout.fillWidth: true
            text: note.text
            wrapMode: Text.Wrap
            Accessible.ignored: true
        }
    }
}
