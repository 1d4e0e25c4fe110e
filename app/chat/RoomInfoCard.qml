import QtQuick
import QtQuick.Templates as T
import Kivora.Chat
import Kivora.Ui

/// The rules of the house and what the room is, beside its chat.
RoundedBox {
    id: card

    /// The room's record: "name" and "owner_username" are shown.
    required property var room
    /// Records with an optional "name".
    required property var episodes
    property int currentEpisode: 0
    /// What it is called by.
    property int episodeNumber: currentEpisode + 1
    property int memberCount: 0
    property bool isOwner: false

    signal closed
    signal reported
    signal renamed

    function episodeLabel(): string {
        const name = episodes[currentEpisode]?.name ?? "第" + episodeNumber + "集"
        const isCounted = episodeNumber === currentEpisode + 1
        return isCounted ? name + " (" + episodeNumber + "/" + episodes.length + ")" : name
    }

    implicitWidth: 280
    topRightRadius: Theme.radiusLarge
    bottomRightRadius: Theme.radiusLarge
    color: Theme.surface
    Accessible.role: Accessible.Pane
    Accessible.name: title.text

    SoftShadow { radius: Theme.radiusLarge }
    // A click on the card is none beside it.
    MouseArea {
        anchors.fill: parent
        hoverEnabled: true
    }

    Icon {
        id: icon

        x: 16
        anchors.verticalCenter: closeButton.verticalCenter
        name: "campaign"
        size: 22
        color: Theme.primary
    }
    AppText {
        id: title

        anchors { left: icon.right; leftMargin: 10; verticalCenter: closeButton.verticalCenter }
        text: "房间公告"
        font: Theme.titleMedium
        Accessible.role: Accessible.Heading
    }
    IconButton {
        id: closeButton

        focus: true
        anchors { right: parent.right; rightMargin: 8; top: parent.top; topMargin: 8 }
        iconName: "close"
        text: "关闭"
        onClicked: card.closed()
    }
    Flickable {
        anchors { top: closeButton.bottom; topMargin: 8; bottom: parent.bottom }
        width: parent.width
        contentHeight: content.height + 16
        boundsBehavior: Flickable.StopAtBounds
        T.ScrollBar.vertical: AppScrollBar {}
        clip: true

        Column {
            id: content

            x: 16
            width: card.width - 32
            spacing: 20

            RoomInfoSection {
                width: parent.width
                title: "房间规则"
                iconName: "info"

                AppText {
                    width: parent.width
                    text: "请文明观影，保持友好交流\n禁止发布不当内容\n尊重他人观影体验"
                    font: Theme.bodySmall
                    lineHeight: 1.4
                    wrapMode: Text.Wrap
                }
            }
            RoomInfoSection {
                width: parent.width
                title: "房间信息"
                iconName: "home"

                RoomInfoRow { label: "房间名称"; value: card.room.name || "未命名房间" }
                RoomInfoRow { label: "房主"; value: card.room.owner_username || "未知" }
                RoomInfoRow { label: "当前人数"; value: card.memberCount + "人" }
                RoomInfoRow {
                    visible: card.episodes.length > 1 && card.currentEpisode >= 0
                             && card.currentEpisode < card.episodes.length
                    label: "当前分集"
                    value: visible ? card.episodeLabel() : ""
                }
                RoomInfoAction {
                    iconName: "flag"
                    text: "举报房间"
                    onClicked: card.reported()
                }
                Divider {
                    width: parent.width
                    visible: card.isOwner
                }
                RoomInfoAction {
                    visible: card.isOwner
                    iconName: "edit"
                    text: "修改房间名称"
                    onClicked: card.renamed()
                }
            }
        }
    }
}
