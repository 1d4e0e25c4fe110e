import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T
import Kivora.Core
import Kivora.Ui

/// One way to bring videos. It opens its page, and is not there when this client does not have that page.
T.AbstractButton {
    id: root

    property string pageName
    required property string iconName
    required property string title
    required property string badge
    required property string description
    readonly property bool leadsOn: pageName !== ""

    visible: !leadsOn || Navigator.knows(pageName)
    implicitHeight: implicitContentHeight + topPadding + bottomPadding
    horizontalPadding: 16
    verticalPadding: 14
    enabled: leadsOn
    hoverEnabled: true
    Accessible.role: leadsOn ? Accessible.Button : Accessible.StaticText
    Accessible.name: title
    Accessible.description: description
    Keys.onReturnPressed: click()
    Keys.onEnterPressed: click()
    onClicked: Navigator.show(pageName)

    background: Rectangle {
        radius: Theme.radiusCard
        color: Theme.surfaceContainerLow

        StateLayer {
            control: root
            radius: parent.radius
            color: Theme.onSurface
        }
        FocusRing {
            control: root
            radius: parent.radius + 3
        }
    }

    contentItem: RowLayout {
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
                lineHeight: 1.2
            }
        }
        Icon {
            visible: root.leadsOn
            name: "chevron_right"
        }
    }
}
