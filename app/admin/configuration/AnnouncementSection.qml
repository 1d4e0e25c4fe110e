import QtQuick
import QtQuick.Layouts
import Kivora.AdminConfiguration
import Kivora.Ui

CardSection {
    id: section

    required property AdminAppConfigPage page
    readonly property var platforms: [{key: "features.android.", name: "Android"}, {key: "features.ios.", name: "iOS"}]

    title: "公告设置"

    Column {
        spacing: 4

        PlatformHeader {}
        PlatformSwitches {
            width: parent.width
            page: section.page
            label: "启用公告"
            android: "features.android.announcements_enabled"
            ios: "features.ios.announcements_enabled"
            byDefault: true
        }
        AppText {
            topPadding: 8
            bottomPadding: 4
            text: "公告显示数量"
        }
        RowLayout {
            width: parent.width
            spacing: 12

            Repeater {
                model: section.platforms

                ConfigCountField {
                    required property var modelData

                    Layout.fillWidth: true
                    Layout.preferredWidth: 1
                    Layout.alignment: Qt.AlignTop
                    page: section.page
                    path: modelData.key + "announcements_count"
                    byDefault: 2
                    label: modelData.name
                    Accessible.name: "公告显示数量 " + modelData.name
                }
            }
        }
        PlatformHeader { topPadding: 12 }
        PlatformSwitches {
            width: parent.width
            page: section.page
            label: "房间全局公告"
            android: "features.android.room_global_announcement_enabled"
            ios: "features.ios.room_global_announcement_enabled"
            byDefault: false
        }
        AppText {
            topPadding: 8
            bottomPadding: 4
            text: "房间全局公告内容"
        }
        Repeater {
            model: section.platforms

            Column {
                id: text

                required property var modelData

                width: parent.width
                bottomPadding: 8
                spacing: 4

                AppText {
                    text: text.modelData.name
                    font: Theme.labelMedium
                    color: Theme.onSurfaceVariant
                }
                ConfigTextArea {
                    width: parent.width
                    page: section.page
                    path: text.modelData.key + "room_global_announcement_text"
                    placeholderText: "输入要在所有房间显示的全局公告内容"
                }
            }
        }
    }
}
