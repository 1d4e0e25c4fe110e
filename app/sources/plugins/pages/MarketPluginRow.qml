import QtQuick
import QtQuick.Layouts
import Kivora.PluginsPages
import Kivora.Ui

/// A rule of the repository. A press on an installed one opens the editor.
SegmentedListItem {
    id: row

    required property var item
    required property PluginMarketPage market
    readonly property bool isBusy: market.busyName === item.name

    TileInk {
        text: row.item.title
        horizontalPadding: 16
        verticalPadding: 14
        isTappable: row.item.isInstalled
        onClicked: row.market.edit(row.item.name)

        RowLayout {
            spacing: 12

            ColumnLayout {
                Layout.fillWidth: true
                spacing: 8

                AppText {
                    Layout.fillWidth: true
                    text: row.item.title
                    font: Theme.titleMedium
                    wrapMode: Text.Wrap
                    maximumLineCount: 2
                    elide: Text.ElideRight
                    Accessible.ignored: true
                }
                Flow {
                    Layout.fillWidth: true
                    spacing: 6

                    PillBadge {
                        text: row.item.versionLabel
                        color: row.item.hasUpdate ? Theme.tertiaryContainer : Tones.chip
                        textColor: row.item.hasUpdate ? Theme.onTertiaryContainer : Theme.onSurfaceVariant
                    }
                    PillBadge {
                        text: row.item.typeLabel
                        color: Theme.secondaryContainer
                        textColor: Theme.onSecondaryContainer
                    }
                    PillBadge {
                        visible: row.item.isInstalled
                        text: row.item.hasUpdate ? "有更新" : "已安装"
                        color: row.item.hasUpdate ? Theme.tertiaryContainer : Theme.primaryContainer
                        textColor: row.item.hasUpdate ? Theme.onTertiaryContainer : Theme.onPrimaryContainer
                    }
                    PillBadge {
                        visible: row.item.author !== ""
                        text: row.item.author
                        color: Tones.chip
                        textColor: Theme.onSurfaceVariant
                    }
                }
            }
            TonalButton {
                readonly property bool isDone: row.item.isInstalled && !row.item.hasUpdate

                enabled: row.market.busyName === "" || row.isBusy
                isBusy: row.isBusy
                text: isDone ? "卸载" : row.item.hasUpdate ? "更新" : "安装"
                containerColor: isDone ? "transparent" : Theme.secondaryContainer
                onClicked: {
                    if (isDone)
                        row.market.uninstall(row.item.name)
                    else
                        row.market.install(row.item.name)
                }
            }
        }
    }
}
