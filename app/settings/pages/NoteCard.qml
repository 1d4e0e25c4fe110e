import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// Explains something beside the choices of a page.
SurfaceCard {
    id: note

    required property string text

    color: Theme.secondaryContainer

    RowLayout {
        spacing: 12

        Icon {
            Layout.alignment: Qt.AlignTop
            name: "info"
            isOutlined: true
            size: 20
            color: Theme.onSecondaryContainer
        }
        AppText {
            Layout.fillWidth: true
            text: note.text
            color: Theme.onSecondaryContainer
            wrapMode: Text.Wrap
            lineHeight: 1.3
        }
    }
}
