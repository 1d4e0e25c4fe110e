import QtQuick
import Kivora.Core
import Kivora.RoomOpening
import Kivora.Ui

/// Where does the video come from? Each answer closes the sheet and leads on.
SheetFrame {
    id: view

    property bool isExpanded: false

    function open(page: string, pageArguments: var): void {
        route.close()
        Navigator.show(page, pageArguments ?? {})
    }

    heightFactor: 0.85
    Accessible.name: "开个房间"

    SourcePickerSheet { id: sheet }

    head: SheetHead {
        title: "开个房间"
        subtitle: "先选片从哪来，选好视频就能生成房间码"
    }
    content: Column {
        x: 20
        width: view.width - 40
        topPadding: 8
        bottomPadding: 20

        Repeater {
            model: sheet.mainOptions

            SourceOptionRow {
                id: main

                required property int index
                required property var modelData

                width: parent.width
                focus: index === 0
                iconName: modelData.iconName
                title: modelData.title
                subtitle: modelData.subtitle
                isHighlighted: modelData.page === "QuarkDrivePage"
                onClicked: view.open(modelData.page, modelData.arguments)
            }
        }
        MoreSourcesToggle {
            width: parent.width
            visible: sheet.moreOptions.length > 0
            count: sheet.moreOptions.length
            isExpanded: view.isExpanded
            onClicked: view.isExpanded = !view.isExpanded
        }
        Item {
            width: parent.width
            height: view.isExpanded ? further.height : 0
            clip: true
            visible: height > 0

            Behavior on height { NumberAnimation { duration: Theme.durationMedium; easing: Theme.curveInOut } }

            Column {
                id: further

                width: parent.width

                Repeater {
                    model: sheet.moreOptions

                    SourceOptionRow {
                        required property var modelData

                        width: parent.width
                        iconName: modelData.iconName
                        title: modelData.title
                        subtitle: modelData.subtitle
                        onClicked: view.open(modelData.page, modelData.arguments)
                    }
                }
            }
        }
        SourceOptionRow {
            width: parent.width
            focus: sheet.mainOptions.length === 0
            iconName: "link"
            title: "手动填写"
            subtitle: "已经有视频直链（mp4 / m3u8）"
            onClicked: view.open("CreateRoomFromLinkSheet")
        }
        AppText {
            width: parent.width
            topPadding: 12
            bottomPadding: 8
            visible: sheet.starters.length > 0
            text: "没想好看什么？先用体验片试试"
            font: Theme.labelLarge
            color: Theme.onSurfaceVariant
        }
        Repeater {
            model: sheet.starters

            SampleVideoTile {
                required property var modelData

                width: parent.width
                item: modelData
                onClicked: {
                    view.route.close()
                    sheet.createFromStarter(modelData)
                }
            }
        }
        TextButton {
            anchors.horizontalCenter: parent.horizontalCenter
            visible: Navigator.knows("StarterGuidePage")
            text: "想看自己的内容？查看接入方式"
            onClicked: view.open("StarterGuidePage")
        }
    }
}
