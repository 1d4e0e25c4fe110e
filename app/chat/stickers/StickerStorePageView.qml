import QtQuick
import Kivora.Stickers
import Kivora.Ui

AppPage {
    id: view

    title: "表情商店"
    scroller: tabs.currentIndex === 0 ? featured.view : (discovery.item as StickerPickerPanelView)?.scroller ?? null
    actions: IconButton {
        enabled: !store.featured.isLoading
        iconName: enabled ? "refresh" : ""
        text: "刷新"
        onClicked: store.featured.refresh()

        ProgressRing {
            anchors.centerIn: parent
            visible: !parent.enabled
            size: 20
        }
    }

    StickerStorePage { id: store }

    AppTabBar {
        id: tabs

        width: parent.width
        height: visible ? implicitHeight : 0
        visible: store.source !== null

        AppTabButton { text: "精选" }
        AppTabButton { text: "发现" }
    }
    Item {
        anchors { top: tabs.bottom; bottom: parent.bottom; left: parent.left; right: parent.right }

        Item {
            anchors.fill: parent
            visible: tabs.currentIndex === 0

            Row {
                id: hint

                x: featured.sideMargin
                topPadding: 12
                height: visible ? implicitHeight : 0
                visible: store.featured.count > 0
                spacing: 6

                Icon {
                    name: "info"
                    isOutlined: true
                    size: 16
                }
                AppText {
                    text: "点击表情即可添加到表情库"
                    font: Theme.bodySmall
                    color: Theme.onSurfaceVariant
                }
            }
            StickerGrid {
                id: featured

                anchors { top: hint.bottom; bottom: parent.bottom }
                width: parent.width
                pages: store.featured
                loadingView: Item {
                    Column {
                        anchors.centerIn: parent
                        spacing: 16

                        LoadingSpinner { anchors.horizontalCenter: parent.horizontalCenter }
                        AppText {
                            text: "加载表情中..."
                            color: Theme.onSurfaceVariant
                        }
                    }
                }
                onPicked: sticker => view.route.close(sticker)
            }
        }
        // It stays alive while the other tab is shown.
        Loader {
            id: discovery

            anchors.fill: parent
            active: store.source !== null
            visible: tabs.currentIndex === 1
            sourceComponent: StickerPickerPanelView {
                source: store.source
                onPicked: sticker => view.route.close(sticker)
            }
        }
    }
}
