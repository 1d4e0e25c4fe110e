import QtQuick
import Kivora.Core
import Kivora.LinkParsing
import Kivora.Ui

/// Where links may come from, and where to go with others.
Column {
    id: panel

    required property LinkParsePage page

    spacing: 12

    AccentLabel {
        width: parent.width
        label: "支持的平台"
    }
    AdaptiveGrid {
        width: parent.width
        height: implicitHeight
        minimumTileWidth: 84
        maximumColumns: 6
        tileAspectRatio: 2.4
        model: panel.page.platforms

        delegate: Rectangle {
            id: chip

            required property string modelData

            width: GridView.view.tileWidth
            height: GridView.view.tileHeight
            radius: Theme.radiusSmall
            color: Tones.card

            AppText {
                anchors { fill: parent; margins: 4 }
                text: chip.modelData
                horizontalAlignment: Text.AlignHCenter
                verticalAlignment: Text.AlignVCenter
            }
        }
    }
    TextButton {
        anchors.horizontalCenter: parent.horizontalCenter
        iconName: panel.page.isExpanded ? "expand_less" : "expand_more"
        text: panel.page.isExpanded ? "收起" : "查看全部 50 个平台"
        onClicked: panel.page.isExpanded = !panel.page.isExpanded
    }
    AccentLabel {
        width: parent.width
        label: "其他链接"
    }
    SegmentedList {
        width: parent.width

        ActionTile {
            iconName: "smart_display"
            title: "哔哩哔哩"
            subtitle: "转到哔哩哔哩页面，支持多P、番剧和登录画质"
            onClicked: panel.page.openBilibili()
        }
        ActionTile {
            iconName: "cloud"
            isTappable: false
            title: "夸克网盘分享链接"
            subtitle: "粘贴后自动转到夸克网盘打开"
        }
        ActionTile {
            iconName: "travel_explore"
            title: "网页里的视频"
            subtitle: "不在支持列表的网站，可以用视频嗅探抓取"
            onClicked: panel.page.sniff()
        }
    }
}
