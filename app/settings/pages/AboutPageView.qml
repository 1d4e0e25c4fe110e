import QtQuick
import Kivora.SettingsPages
import Kivora.Core
import Kivora.Ui

AppPage {
    title: "关于"

    AboutPage { id: about }

    Divider {
        z: 1
        width: parent.width
    }

    component LinkTile: ActionTile {
        id: link

        property string value

        leftPadding: 0

        AppText {
            visible: text
            text: link.value
            color: Theme.onSurfaceVariant
            wrapMode: Text.Wrap
            maximumLineCount: 2
        }
        Icon {
            name: "chevron_right"
            size: 20
        }
    }

    ScrollingBody {
        sideMargin: 20
        spacing: 12

        Column {
            width: parent.width
            topPadding: 24
            bottomPadding: 20
            spacing: 4

            AppIcon {
                anchors.horizontalCenter: parent.horizontalCenter
                size: 88
            }
            AppText {
                anchors.horizontalCenter: parent.horizontalCenter
                topPadding: 12
                text: "Kivora"
                font.pixelSize: Theme.headlineSmall.pixelSize
                font.weight: Font.Bold
                Accessible.role: Accessible.Heading
            }
            AppText {
                anchors.horizontalCenter: parent.horizontalCenter
                text: "v" + about.version
                color: Theme.onSurfaceVariant
            }
        }
        SegmentedList {
            width: parent.width

            LinkTile {
                title: "项目主页"
                value: about.webSiteHost
                onClicked: about.openWebPage("/")
            }
            LinkTile {
                title: "反馈意见"
                onClicked: Navigator.show("ContactSheet")
            }
        }
        SegmentedList {
            width: parent.width

            LinkTile {
                title: "隐私政策"
                onClicked: about.openWebPage("/privacy/")
            }
            LinkTile {
                title: "用户协议"
                onClicked: about.openWebPage("/terms/")
            }
        }
        AppText {
            width: parent.width
            topPadding: 12
            text: "Kivora是一个让你和朋友一起在线观看视频的应用，支持实时聊天、视频同步等功能。"
            color: Theme.onSurfaceVariant
            horizontalAlignment: Text.AlignHCenter
            wrapMode: Text.Wrap
            lineHeight: 1.3
        }
        AppText {
            width: parent.width
            topPadding: 4
            text: about.rightsNotice
            font: Theme.bodySmall
            color: Theme.onSurfaceVariant
            horizontalAlignment: Text.AlignHCenter
        }
    }
}
