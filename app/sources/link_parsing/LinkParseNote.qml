import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// What is to be said of a link, with the buttons that help.
SurfaceCard {
    id: card

    required property string iconName
    required property string title
    required property string message
    default property alias actions: buttons.data

    padding: 20

    ColumnLayout {
        spacing: 8

        RowLayout {
            spacing: 12

            Icon {
                Layout.alignment: Qt.AlignTop
                name: card.iconName
                color: Theme.primary
            }
            AppText {
                Layout.fillWidth: true
                text: card.title
                font: Theme.titleMedium
                wrapMode: Text.Wrap
                Accessible.role: Accessible.Heading
            }
        }
        AppText {
            Layout.fillWidth: true
            text: card.message
            color: Theme.onSurfaceVariant
            wrapMode: Text.Wrap
        }
        Flow {
            id: buttons

            Layout.fillWidth: true
            Layout.topMargin: 8
            spacing: 12
        }
    }
}
