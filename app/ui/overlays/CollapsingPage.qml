import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// A page with a large picture on top, which shrinks to the app bar as the page is scrolled:
///
///     CollapsingPage {
///         title: page.film.name
///         backdrop: page.film.backdrop
///         headline: Column { … }          // over the lower edge of the picture, gone when it has shrunk
///         AppText { width: parent.width; … }   // the body, in a column
///     }
///
/// The title stands in the bar once the headline has gone. What is `floating` stays at the lower edge.
AppPage {
    id: page

    property string backdrop
    property var backdropHeaders: ({})
    /// Above 1 only its colours are shown; see PictureItem.
    property real backdropSoftness: 1
    /// Width by height of one that is taller than its place, such as a poster: its upper part is shown. 0 shows the middle.
    property real backdropRatio: 0
    property real expandedHeight: Math.min(420, Math.max(240, height * 0.45))
    property real maximumWidth: Columns.posters
    property alias spacing: column.spacing
    property alias headline: headlineSlot.data
    property alias barActions: barRow.data
    property alias floating: floatingSlot.data
    default property alias body: column.data

    readonly property real barHeight: DesktopWindow.topInset + 56
    /// From 0, the whole picture, to 1, the bar alone.
    readonly property real collapse: Math.max(0, Math.min(1, view.contentY / Math.max(1, expandedHeight - barHeight)))
    readonly property real sideMargin: width >= 600 ? 32 : 16

    /// To be seen on any picture.
    readonly property color buttonGround: Qt.alpha(Theme.surface, 0.6 * (1 - page.collapse))

    hasBar: false
    captionGround: buttonGround
    scroller: view

    content: [
        Flickable {
            id: view

            anchors.fill: parent
            contentWidth: width
            contentHeight: column.y + column.height
            boundsBehavior: Flickable.StopAtBounds
            T.ScrollBar.vertical: AppScrollBar {}

            Item {
                width: view.width
                height: page.expandedHeight
                clip: true

                RemoteImage {
                    // It moves half as fast as the page.
                    y: view.contentY / 2
                    width: parent.width
                    height: Math.max(parent.height, page.backdropRatio > 0 ? width / page.backdropRatio : 0)
                    source: page.backdrop
                    headers: page.backdropHeaders
                    softness: page.backdropSoftness
                    opacity: 1 - page.collapse
                    placeholder: Rectangle { color: Theme.surfaceContainerHigh }
                    errorView: Rectangle { color: Theme.surfaceContainerHigh }
                    Accessible.ignored: true
                }
                Rectangle {
                    anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
                    height: parent.height * 0.75
                    gradient: Gradient {
                        GradientStop { position: 0; color: Qt.alpha(page.background, 0) }
                        GradientStop { position: 0.6; color: Qt.alpha(page.background, 0.7) }
                        GradientStop { position: 1; color: page.background }
                    }
                }
                Item {
                    id: headlineSlot

                    x: column.x
                    width: column.width
                    height: childrenRect.height
                    anchors.bottom: parent.bottom
                    opacity: 1 - page.collapse * 1.5
                }
            }
            Column {
                id: column

                x: (view.width - width) / 2
                y: page.expandedHeight
                width: Math.min(view.width, page.maximumWidth) - 2 * page.sideMargin
                topPadding: 16
                bottomPadding: 32 + (floatingSlot.height > 0 ? floatingSlot.height + 24 : 0)
                spacing: 16
            }
        },
        // What lies below it would show around it.
        Rectangle {
            anchors.bottom: parent.bottom
            width: parent.width
            height: floatingSlot.height + 72
            visible: floatingSlot.height > 0
            gradient: Gradient {
                GradientStop { position: 0; color: Qt.alpha(page.background, 0) }
                GradientStop { position: 0.4; color: Qt.alpha(page.background, 0.92) }
                GradientStop { position: 1; color: page.background }
            }
        },
        Item {
            id: floatingSlot

            anchors { bottom: parent.bottom; bottomMargin: 24 }
            x: column.x
            width: column.width
            height: childrenRect.height
        },
        Rectangle {
            width: parent.width
            height: page.barHeight
            color: Qt.alpha(Theme.surfaceContainer, Math.max(0, page.collapse * 4 - 3))

            Item {
                anchors { fill: parent; topMargin: DesktopWindow.topInset; leftMargin: 8; rightMargin: 8 }

                IconButton {
                    id: backButton

                    anchors.verticalCenter: parent.verticalCenter
                    visible: page.route
                    iconName: "arrow_back"
                    text: AppStrings.text("返回", "Back")
                    contentColor: Theme.onSurface
                    containerColor: page.buttonGround
                    onClicked: page.route.back()
                }
                AppText {
                    anchors {
                        left: backButton.right; leftMargin: 8
                        right: barRow.left; rightMargin: 8
                        verticalCenter: parent.verticalCenter
                    }
                    text: page.title
                    font: Theme.titleLarge
                    opacity: page.collapse * 4 - 3
                    Accessible.role: Accessible.Heading
                }
                Rectangle {
                    anchors.fill: barRow
                    radius: height / 2
                    color: page.buttonGround
                }
                Row {
                    id: barRow
                    anchors { right: parent.right; verticalCenter: parent.verticalCenter }
                }
            }
        }
    ]
}
