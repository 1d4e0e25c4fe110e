import QtQuick
import QtQuick.Templates as T
import Kivora.Announcements
import Kivora.Shell
import Kivora.Ui

/// The signed-in person, the ways to all that is theirs, and what the service has to tell.
AppPage {
    id: view

    /// Beside the panel of a wide window, which has the same ways, there is none.
    property bool hasTopBar: true

    hasBar: false
    isAlwaysDark: scroller.contentY < header.height - 64
    title: AppStrings.text("我的", "Profile")

    MePage { id: me }

    Flickable {
        id: scroller

        anchors.fill: parent
        contentHeight: Math.max(height, panel.y + panel.implicitHeight)
        boundsBehavior: Flickable.StopAtBounds
        T.ScrollBar.vertical: AppScrollBar {}

        MeHeader {
            id: header

            width: parent.width
            page: me
            hasTopBar: view.hasTopBar
            flickable: scroller
        }
        RoundedBox {
            id: panel

            y: header.height - 24
            width: parent.width
            height: scroller.contentHeight - y
            implicitHeight: body.height
            topLeftRadius: 26
            topRightRadius: 26
            color: Theme.surface

            Column {
                id: body

                anchors.horizontalCenter: parent.horizontalCenter
                width: Math.min(parent.width, Columns.lists)
                topPadding: 18
                bottomPadding: 32

                Repeater {
                    model: me.rows

                    MeFeatureRow {
                        required property var modelData

                        width: body.width
                        destination: modelData
                    }
                }
                Item {
                    width: 1
                    height: 14
                    visible: me.highlights.length > 0
                }
                Repeater {
                    model: me.highlights

                    MeHighlightCard {
                        required property var modelData

                        x: 20
                        width: body.width - 2 * x
                        destination: modelData
                    }
                }
                Item { width: 1; height: 20 }
                AnnouncementHeadlines { width: parent.width }
            }
        }
    }
}
