import QtQuick
import QtQml.Models
import Kivora.MediaServerPages
import Kivora.Ui

/// Everything in one library of the media server.
AppPage {
    id: view

    required property string libraryId
    required property string libraryName
    property string collectionType

    title: libraryName
    scroller: grid.view
    actions: [
        MenuButton {
            iconName: "sort"
            text: "排序"
            popup: AppMenu {
                id: menu

                Instantiator {
                    model: page.sortOptions
                    onObjectAdded: (index, item) => menu.insertItem(index, item)
                    onObjectRemoved: (index, item) => menu.removeItem(item)

                    MenuOptionItem {
                        required property var modelData

                        text: modelData.name
                        value: modelData.value
                        isChecked: page.sortBy === modelData.value
                        onChosen: value => page.selectSort(value)
                    }
                }
            }
        },
        IconButton {
            iconName: page.isDescending ? "arrow_downward" : "arrow_upward"
            text: page.isDescending ? "降序" : "升序"
            onClicked: page.toggleSortOrder()
        }
    ]

    EmbyLibraryItemsPage {
        id: page
        libraryId: view.libraryId
        collectionType: view.collectionType
    }
    PagedGridView {
        id: grid

        anchors.fill: parent
        maximumWidth: Columns.posters
        pages: page.items
        spacing: width > 600 ? 20 : 12
        emptyIcon: "video_library"
        emptyTitle: "这里还没有影片"
        delegate: PosterCard {
            required property var item

            width: GridView.view.tileWidth
            title: item.title
            subtitle: item.subtitle
            cover: item.cover
            badge: item.badge
            progress: item.progress
            iconName: item.iconName
            onClicked: page.open(item)
        }
    }
}
