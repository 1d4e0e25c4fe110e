import QtQuick
import QtQuick.Layouts
import Kivora.SettingsPages
import Kivora.Ui

/// How to write to the maker.
SheetFrame {
    Accessible.name: "联系我们"
    head: SheetHead {
        iconName: "email"
        title: "联系我们"
        subtitle: "通过邮箱反馈问题或建议"
    }

    AboutPage { id: about }

    Column {
        x: 20
        width: parent.width - 40
        bottomPadding: 24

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
