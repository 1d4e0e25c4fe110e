import QtQuick
import Kivora.Core
import Kivora.Ui

/// The root of every page: an app bar with the way back, the title and the page's actions, and the content
/// below it.
///
///     AppPage {
///         title: AppStrings.text("下载", "Downloads")
///         actions: IconButton { iconName: "refresh"; onClicked: downloads.reload() }
///         DownloadList { anchors.fill: parent }
///     }
///
/// The bar takes on a tone of its own while the page's first Flickable is scrolled, and the keys that
/// scroll work wherever the focus is.
FocusScope {
    id: page

    /// Set by the NavigationHost; null for a root page, which has no way back.
    property Route route: null
    property string title
    property string subtitle
    /// A page that shows its title in its content, too, has it in the bar only while that is out of sight.
    property bool isTitleShown: true
    /// A page that draws up to the window's upper edge itself turns the bar off.
    property bool hasBar: true
    /// For pages that are black in every theme: the window's buttons are drawn to be seen on it.
    property bool isAlwaysDark: false
    /// For pages with a picture at the window's upper edge: what the window's buttons lie on there.
    property color captionGround: "transparent"
    /// The arrow leaves the page even where "back" goes one step up inside it.
    property bool hasWayOut: false
    property color background: Theme.surface
    property Flickable scroller: null
    /// What can be loaded anew; every RefreshArea in the page enters itself.
    property var refreshAreas: []
    property alias actions: actionRow.data
    /// A small picture before the title.
    property Component emblem: null
    /// Takes the place of the bar while things are being chosen; see Selection.
    property SelectionBar selectionBar: null
    readonly property bool isSelecting: selectionBar?.selection.isActive ?? false
    default property alias content: body.data

    Accessible.role: Accessible.Pane
    Accessible.name: title

    onSelectionBarChanged: if (selectionBar) selectionBar.parent = selectionSlot
    Component.onCompleted: {
        for (let index = 0; index < body.children.length && !scroller; ++index)
            scroller = body.children[index] as Flickable
    }

    ScrollKeys { id: scrollKeys; target: page.scroller }
    Keys.onPressed: event => {
        if (isSelecting && event.key === Qt.Key_Escape) {
            selectionBar.selection.end()
            event.accepted = true
            return
        }
        scrollKeys.press(event)
    }

    Rectangle {
        anchors.fill: parent
        color: page.background
    }

    Item {
        id: body

        anchors { top: bar.bottom; bottom: parent.bottom; left: parent.left; right: parent.right }
        clip: true
    }

    Rectangle {
        id: bar

        readonly property bool isOverContent: page.scroller && !page.scroller.atYBeginning

        width: parent.width
        height: page.hasBar ? DesktopWindow.topInset + 56 : 0
        visible: page.hasBar
        color: page.isSelecting ? Theme.surfaceContainerHigh
             : isOverContent ? Theme.surfaceContainer : page.background
        Behavior on color { ColorAnimation { duration: Theme.durationMedium } }

        Item {
            id: selectionSlot
            anchors { fill: parent; topMargin: DesktopWindow.topInset }
            z: 1
        }
        Item {
            anchors { fill: parent; topMargin: DesktopWindow.topInset; leftMargin: 8; rightMargin: 8 }
            visible: !page.isSelecting

            Loader {
                id: backButton
                anchors.verticalCenter: parent.verticalCenter
                active: page.hasBar && page.route
                sourceComponent: IconButton {
                    iconName: "arrow_back"
                    text: AppStrings.text("返回", "Back")
                    // Whoever is asked whether to give up a text, and stays, writes on.
                    focusPolicy: Qt.TabFocus
                    onClicked: page.hasWayOut ? page.route.close() : page.route.back()
                }
            }

            Loader {
                id: emblemSlot

                anchors {
                    left: backButton.right
                    leftMargin: backButton.active ? 4 : 8
                    verticalCenter: parent.verticalCenter
                }
                sourceComponent: page.emblem
            }
            Loader {
                anchors {
                    left: emblemSlot.right
                    leftMargin: emblemSlot.width > 0 ? 12 : 0
                    right: refreshButton.left
                    rightMargin: 8
                    verticalCenter: parent.verticalCenter
                }
                active: page.hasBar
                opacity: page.isTitleShown ? 1 : 0
                Behavior on opacity { NumberAnimation { duration: Theme.durationMedium } }
                sourceComponent: Column {
                    AppText {
                        width: parent.width
                        text: page.title
                        font: Theme.titleLarge
                        Accessible.role: Accessible.Heading
                    }
                    AppText {
                        width: parent.width
                        visible: text
                        text: page.subtitle
                        color: Theme.onSurfaceVariant
                        font: Theme.bodySmall
                    }
                }
            }

            Loader {
                id: refreshButton
                anchors { right: actionRow.left; verticalCenter: parent.verticalCenter }
                active: page.hasBar && page.refreshAreas.some(area => area.visible && area.hasButton)
                sourceComponent: IconButton {
                    iconName: "refresh"
                    text: AppStrings.text("刷新", "Refresh")
                    onClicked: page.refreshAreas.forEach(area => area.refresh())
                }
            }
            Row {
                id: actionRow
                anchors { right: parent.right; verticalCenter: parent.verticalCenter }
            }
        }
    }
}
