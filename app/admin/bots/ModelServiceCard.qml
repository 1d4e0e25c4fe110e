import QtQuick
import Kivora.AdminBots
import Kivora.Ui

/// The language model that answers for all bots.
SurfaceCard {
    id: card

    required property ModelService service

    topPadding: 8
    bottomPadding: service.limits.isOpen ? 16 : 8

    FoldingSection {
        title: "共用模型服务"
        subtitle: "所有 Bot 共用；只有模型服务异常时才需要修改这里"
        iconName: "auto_awesome"
        isOpen: card.service.limits.isOpen
        onToggled: card.service.limits.isOpen = !isOpen

        Column {
            spacing: 12

            AppText {
                width: parent.width
                text: "Bot 卡片只配置身份、房间和回复策略。API Key 会按现有脱敏规则保存。"
                color: Theme.onSurfaceVariant
                wrapMode: Text.Wrap
            }
            FormTextField {
                width: parent.width
                field: card.service.baseUrl
                label: "Base URL"
                placeholderText: "https://model.example.com/v1"
                characters: Qt.ImhUrlCharactersOnly
            }
            FormTextField {
                width: parent.width
                field: card.service.model
                label: "模型名称"
                placeholderText: "例如 deepseek-chat"
                characters: Qt.ImhLatinOnly
            }
            FormTextField {
                width: parent.width
                field: card.service.apiKey
                label: "API Key"
                helperText: "保持 ******** 或留空表示不修改现有密钥；也可以使用环境变量兜底。"
                isPassword: true
                secretName: AppStrings.text("密钥", "key")
            }
            NumberInputs {
                width: parent.width
                section: card.service.limits
            }
        }
    }
}
