import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// One configuration, and all that can be done with it.
SurfaceCard {
    id: card

    /// A ListedDynamicUi.
    required property var config
    required property bool isBusy
    readonly property bool isWide: width >= 560

    signal viewed
    signal previewed
    signal edited
    signal switched(bool isOnline)
    signal removed

    GridLayout {
        columns: card.isWide ? 2 : 1
        columnSpacing: 12
        rowSpacing: 12

        RowLayout {
            Layout.fillWidth: true
            spacing: 12

            Rectangle {
                implicitWidth: 44
                implicitHeight: 44
                radius: Theme.radiusMedium
                color: Theme.secondaryContainer

                Icon {
                    anchors.centerIn: parent
                    visible: !card.isBusy
                    name: "widgets"
                    color: Theme.onSecondaryContainer
                }
                ProgressRing {
                    anchors.centerIn: parent
                    visible: card.isBusy
                    size: 24
                }
            }
            ColumnLayout {
                Layout.fillWidth: true
                spacing: 2

                RowLayout {
                    spacing: 8

                    AppText {
                        Layout.fillWidth: true
                        Layout.maximumWidth: Math.ceil(implicitWidth)
                        text: card.config.name
                        font.pixelSize: 16
                        font.weight: Font.Bold
                        wrapMode: Text.Wrap
                        maximumLineCount: 2
                        Accessible.role: Accessible.Heading
                    }
                    PillBadge {
                        visible: !card.config.isOnline
                        text: "已下线"
                        color: Theme.errorContainer
                        textColor: Theme.onErrorContainer
                    }
                }
                AppText {
                    Layout.fillWidth: true
                    text: "Key: " + card.config.key
                    font { family: "monospace"; pixelSize: 12 }
                    color: Theme.onSurfaceVariant
                    wrapMode: Text.WrapAnywhere
                    maximumLineCount: 3
                }
            }
        }
        Row {
            Layout.alignment: Qt.AlignRight

            IconButton {
                iconName: "data_object"
                text: "查看 JSON"
                onClicked: card.viewed()
            }
            IconButton {
                iconName: "preview"
                text: "预览页面"
                onClicked: card.previewed()
            }
            IconButton {
                iconName: "edit"
                text: "编辑"
                onClicked: card.edited()
            }
            IconButton {
                iconName: card.config.isOnline ? "visibility_off" : "visibility"
                text: card.config.isOnline ? "下线" : "上线"
                onClicked: card.switched(!card.config.isOnline)
            }
            IconButton {
                iconName: "delete"
                text: "删除"
                contentColor: Theme.error
                onClicked: card.removed()
            }
        }
        SurfaceCard {
            Layout.columnSpan: parent.columns
            Layout.fillWidth: true
            visible: card.config.description !== ""
            padding: 12
            radius: Theme.radiusMedium
            color: Tones.chip

            RowLayout {
                spacing: 8

                Icon {
                    Layout.alignment: Qt.AlignTop
                    name: "info"
                    size: 18
                    color: Theme.onSurfaceVariant
                }
                AppText {
                    Layout.fillWidth: true
                    text: card.config.description
                    color: Theme.onSurfaceVariant
                    wrapMode: Text.Wrap
                }
            }
        }
        Flow {
            Layout.columnSpan: parent.columns
            Layout.fillWidth: true
            spacing: 8

            IconTag { iconName: "schedule"; label: "创建: " + card.config.createdAt }
            IconTag { iconName: "update"; label: "更新: " + card.config.updatedAt }
        }
    }
}
