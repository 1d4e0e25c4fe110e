import QtQuick
import Kivora.Ui

/// The address that is bound now, and what to know before changing it.
Column {
    id: notes

    required property string email

    spacing: 8

    AccentSectionHeading {
        width: notes.width
        title: AppStrings.text("当前绑定", "Now")
    }
    SegmentedList {
        width: notes.width

        ActionTile {
            objectName: "change_email_current_email_tile"
            iconName: "mail"
            title: AppStrings.text("当前邮箱", "Current e-mail")
            subtitle: notes.email !== "" ? notes.email : AppStrings.text("未绑定", "None")
            isTappable: false
        }
    }
    Item { width: 1; height: 8 }
    SurfaceCard {
        width: notes.width
        radius: 24

        Column {
            id: points

            spacing: 12

            Row {
                spacing: 8
                Icon { name: "info"; size: 18; color: Theme.primary }
                AppText {
                    text: AppStrings.text("注意事项", "Good to know")
                    font.pixelSize: 13
                    font.weight: Font.Bold
                }
            }
            Repeater {
                model: [
                    AppStrings.text("验证码有效期 5 分钟，超时需重新获取", "A code holds for 5 minutes; then ask for another"),
                    AppStrings.text("换绑成功后原邮箱立即失效", "The old address stops working at once"),
                    AppStrings.text("若收不到邮件，请检查垃圾箱或稍后重试", "No mail? Look into the spam folder or try again later")
                ]
                Row {
                    required property string modelData
                    width: points.width
                    spacing: 10

                    Rectangle {
                        y: 7
                        width: 4
                        height: 4
                        radius: 2
                        color: Theme.onSurfaceVariant
                    }
                    AppText {
                        width: parent.width - 14
                        text: parent.modelData
                        color: Theme.onSurfaceVariant
                        font.pixelSize: 12
                        lineHeight: 1.25
                        wrapMode: Text.Wrap
                    }
                }
            }
        }
    }
}
