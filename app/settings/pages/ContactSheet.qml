import QtQuick
import QtQuick.Layouts
import Kivora.SettingsPages
import Kivora.Ui

/// How to write to the maker.
SheetFrame {
    AboutPage { id: about }

    Column {
        x: 20
        width: parent.width - 40
        bottomPadding: 24
        spacing: 8

        Row {
            spacing: 10

            Icon {
                anchors.verticalCenter: parent.verticalCenter
                name: "email"
                isOutlined: true
                color: Theme.primary
            }
            AppText {
                text: "联系我们"
                font.pixelSize: Theme.titleLarge.pixelSize
                font.weight: Font.Bold
                Accessible.role: Accessible.Heading
            }
        }
        AppText {
            width: parent.width
            bottomPadding: 8
            text: "通过邮箱反馈问题或建议"
            color: Theme.onSurfaceVariant
            wrapMode: Text.Wrap
        }
        PressableCard {
            width: parent.width
            accessibleName: "邮箱反馈"
            onClicked: about.writeEmail()
            data: Rectangle {
                anchors.fill: parent
                radius: Theme.radiusCard
                color: "transparent"
                border { width: 1; color: Theme.outlineVariant }
            }

            RowLayout {
                spacing: 14

                Icon {
                    name: "email"
                    color: Theme.primary
                }
                TileText {
                    title: "邮箱反馈"
                    subtitle: about.contactEmail
                }
                IconButton {
                    iconName: "content_copy"
                    iconSize: 20
                    text: "复制"
                    onClicked: about.copyEmail()
                }
                Icon {
                    name: "arrow_forward_ios"
                    size: 14
                }
            }
        }
    }
}
