import QtQuick
import Kivora.AdminConfiguration
import Kivora.Ui

CardSection {
    id: section

    required property AdminAppConfigPage page

    title: "新手体验"

    Column {
        spacing: 8

        AppTextField {
            width: parent.width
            label: "下载页链接（邀请消息中附带）"
            text: (section.page.revision, section.page.readPath("app_download_url", ""))
            characters: Qt.ImhUrlCharactersOnly
            onTextEdited: section.page.writePath("app_download_url", text.trim())
        }
        ConfigSwitch {
            width: parent.width
            page: section.page
            path: "watch_card_enabled"
            byDefault: false
            text: "观影结算卡"
        }
        StarterPlaylist {
            width: parent.width
            page: section.page
        }
    }
}
