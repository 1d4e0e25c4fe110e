import QtQuick
import QtQuick.Layouts
import Kivora.Core
import Kivora.Ui

/// One way to bring videos. It opens its page, and is not there when this client does not have that page.
PressableCard {
    id: root

    property string pageName
    required property string iconName
    required property string title
    required property string badge
    required property string description

    visible: pageName === "" || Navigator.knows(pageName)
    isTappable: pageName !== ""
    verticalPadding: 14
    accessibleName: title
    Accessible.description: description
    onClicked: Navigator.show(pageName)

    RowLayout {
        spacing: 16

        Rectangle {
            implicitWidth: 44
            implicitHeight: 44
            radius: 22
            color: Theme.primaryContainer

            Icon {
                anchors.centerIn: parent
                name: root.iconName
                isOutlined: true
                color: Theme.onPrimaryContainer
            }
        }
        ColumnLayout {
            Layout.fillWidth: true
            spacing: 4

            RowLayout {
                spacing: 8

                AppText {
                    text: root.title
                    font.pixelSize: Theme.titleMedium.pixelSize
                    font.weight: Font.DemiBold
                }
                Rectangle {
                    implicitWidth: tag.implicitWidth + 16
                    implicitHeight: tag.implicitHeight + 4
                    radius: 10
                    color: Theme.secondaryContainer

                    AppText {
                        id: tag
                        anchors.centerIn: parent
                        text: root.badge
                        font.pixelSize: 11
                        color: Theme.onSecondaryContainer
                    }
                }
            }
            AppText {
                Layout.fillWidth: true
                text: root.description
                color: Theme.onSurfaceVariant
                wrapMode: Text.Wrap
            }
        }
        Icon {
            visible: root.isTappable
            name: "chevron_right"
        }
    }
}
