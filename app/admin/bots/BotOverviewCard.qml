import QtQuick
import QtQuick.Layouts
import Kivora.AdminBots
import Kivora.Ui

/// Whether the bots can do anything at all, at a glance.
SurfaceCard {
    id: card

    required property BotAdminPage page

    component Figure: ColumnLayout {
        id: figure

        required property string iconName
        required property string value
        required property string label

        Layout.fillWidth: true
        Layout.preferredWidth: 1
        spacing: 2

        RowLayout {
            spacing: 6

            Icon { name: figure.iconName; size: 18; color: Theme.primary }
            AppText {
                Layout.fillWidth: true
                text: figure.value
                font.pixelSize: Theme.titleLarge.pixelSize
                font.weight: Font.Bold
            }
        }
        AppText {
            Layout.fillWidth: true
            text: figure.label
            font: Theme.bodySmall
            color: Theme.onSurfaceVariant
        }
    }

    ColumnLayout {
        spacing: 16

        RowLayout {
            spacing: 12

            ShapedIcon { iconName: "smart_toy"; size: 44; iconSize: 22 }
            TileText {
                title: "Bot 运行概览"
                titleSize: 16
                subtitle: "先看这里判断当前配置是否能让 Bot 进入房间或被召唤。"
            }
        }
        GridLayout {
            columns: card.width >= 480 ? 4 : 2
            columnSpacing: 12
            rowSpacing: 12

            Figure { iconName: "smart_toy"; value: card.page.bots.count; label: "已配置 Bot" }
            Figure { iconName: "power_settings_new"; value: card.page.bots.enabledCount; label: "正在启用" }
            Figure {
                iconName: "person_add"
                value: card.page.summon.isEnabled ? card.page.bots.summonableCount : "关闭"
                label: "可被召唤"
            }
            Figure { iconName: "public"; value: card.page.bots.defaultCount; label: "默认公开驻守" }
        }
        StatusNote {
            Layout.fillWidth: true
            text: card.page.outlook
            tone: card.page.outlookTone
        }
    }
}
