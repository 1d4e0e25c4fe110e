import QtQuick
import QtQuick.Layouts
import Kivora.AdminConfiguration
import Kivora.Ui

/// The films that a newcomer can open a room with.
Column {
    id: list

    required property AdminAppConfigPage page

    spacing: 8

    SectionTitle {
        width: parent.width
        title: "体验片单"
        subtitle: "新用户「我的房间」为空时展示，可一键建房体验。清空列表即关闭该功能。"
    }
    AppText {
        width: parent.width
        visible: list.page.starters.length === 0
        text: "暂未配置（功能关闭）"
        color: Theme.onSurfaceVariant
    }
    Repeater {
        model: list.page.starters

        RowLayout {
            id: row

            required property var modelData
            required property int index

            width: list.width

            TileText {
                title: row.modelData.name ?? ""
                subtitle: row.modelData.url ?? ""
            }
            IconButton {
                iconName: "edit"
                text: "编辑"
                onClicked: list.page.editStarter(row.index)
            }
            IconButton {
                iconName: "delete"
                text: "删除"
                onClicked: list.page.removeStarter(row.index)
            }
        }
    }
    TonalButton {
        iconName: "add"
        text: "添加体验片"
        onClicked: list.page.editStarter()
    }
}
