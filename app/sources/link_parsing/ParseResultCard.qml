import QtQuick
import QtQuick.Layouts
import Kivora.LinkParsing
import Kivora.Ui

/// The video that was found, and what can be done with it.
Column {
    id: card

    required property LinkParsePage page

    spacing: 12

    Rectangle {
        width: parent.width
        height: Math.min(320, width * 9 / 16)
        visible: card.page.coverUrl !== ""
        radius: Theme.radiusCard
        color: Tones.card

        // Most are as high as a phone.
        RemoteImage {
            anchors.fill: parent
            source: card.page.coverUrl
            isCropped: false
        }
        PillBadge {
            x: 12
            y: 12
            visible: text !== ""
            text: card.page.platform
        }
    }
    RowLayout {
        width: parent.width
        visible: card.page.authorName !== ""
        spacing: 10

        Avatar {
            size: 28
            source: card.page.authorAvatar
            name: card.page.authorName
        }
        AppText {
            Layout.fillWidth: true
            text: card.page.authorName
            color: Theme.onSurfaceVariant
            wrapMode: Text.Wrap
            maximumLineCount: 2
            elide: Text.ElideRight
        }
    }
    AppText {
        width: parent.width
        text: card.page.title === "" ? "未知标题" : card.page.title
        font.pixelSize: 20
        font.weight: Font.Bold
        wrapMode: Text.Wrap
        Accessible.role: Accessible.Heading
    }
    GridLayout {
        width: parent.width
        columns: 2
        rowSpacing: 12
        columnSpacing: 12

        FilledButton {
            Layout.fillWidth: true
            Layout.preferredWidth: 1
            iconName: "play_arrow"
            text: "播放"
            onClicked: card.page.play()
        }
        OutlinedButton {
            Layout.fillWidth: true
            Layout.preferredWidth: 1
            iconName: "content_copy"
            text: "复制"
            onClicked: card.page.copyAddress()
        }
        OutlinedButton {
            Layout.fillWidth: true
            Layout.preferredWidth: 1
            iconName: "group_add"
            text: "创建房间"
            onClicked: card.page.createRoom()
        }
        OutlinedButton {
            Layout.fillWidth: true
            Layout.preferredWidth: 1
            iconName: "import_export"
            text: "导入房间"
            onClicked: card.page.importToRoom()
        }
    }
}
