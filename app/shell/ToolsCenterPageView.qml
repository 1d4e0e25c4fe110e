import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T
import Kivora.Shell
import Kivora.Ui

/// The catalogue of tools.
AppPage {
    id: view

    hasBar: false
    title: AppStrings.text("工具中心", "Tools Center")

    ToolsCenterPage { id: center }

    Flickable {
        id: scroller

        anchors.fill: parent
        visible: center.toolCount > 0
        contentHeight: content.height + 40
        boundsBehavior: Flickable.StopAtBounds
        T.ScrollBar.vertical: AppScrollBar {}

        Column {
            id: content

            anchors.horizontalCenter: parent.horizontalCenter
            width: Math.min(scroller.width, Columns.lists)

            SurfaceCard {
                x: 16
                topInset: 16 + DesktopWindow.topInset
                topPadding: topInset + 24
                width: parent.width - 2 * x
                padding: 24
                color: Theme.primaryContainer

                RowLayout {
                    spacing: 12

                    Column {
                        Layout.fillWidth: true
                        spacing: 4

                        AppText {
                            width: parent.width
                            text: view.title
                            font.pixelSize: Theme.headlineSmall.pixelSize
                            font.weight: Font.ExtraBold
                            font.letterSpacing: -0.3
                            color: Theme.onPrimaryContainer
                            Accessible.role: Accessible.Heading
                        }
                        AppText {
                            width: parent.width
                            text: "共 " + center.toolCount + " 个工具 · " + center.categories.length + " 个分类"
                            color: Qt.alpha(Theme.onPrimaryContainer, 0.78)
                        }
                    }
                    Rectangle {
                        implicitWidth: 46
                        implicitHeight: 46
                        radius: 16
                        color: Qt.alpha(Theme.onPrimaryContainer, 0.12)

                        Icon {
                            anchors.centerIn: parent
                            name: "handyman"
                            color: Theme.onPrimaryContainer
                        }
                    }
                }
            }
            Repeater {
                model: center.categories

                Column {
                    id: category

                    required property var modelData

                    x: 24
                    width: content.width - 2 * x
                    topPadding: 24
                    bottomPadding: 4

                    AccentLabel {
                        width: parent.width
                        label: category.modelData.title

                        AppText {
                            text: category.modelData.tools.length
                            font.pixelSize: 12
                            font.weight: Font.DemiBold
                            color: Theme.onSurfaceVariant
                        }
                    }
                    Item { width: 1; height: 4 }
                    Repeater {
                        model: category.modelData.tools

                        ToolTile {
                            width: category.width
                            count: category.modelData.tools.length
                        }
                    }
                }
            }
        }
    }
    EmptyStateView {
        anchors.fill: parent
        visible: center.toolCount === 0
        iconName: "home_repair_service"
        title: AppStrings.text("暂无可用工具", "No available tools")
        message: AppStrings.text("目前没有可用的工具，请稍后再试", "No tools are currently available, please try again later")
    }
}
