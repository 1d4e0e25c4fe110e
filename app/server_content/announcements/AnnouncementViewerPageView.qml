import QtQuick
import QtQuick.Templates as T
import Kivora.Announcements
import Kivora.Ui

/// One announcement in full, with the ways to its neighbours.
AppPage {
    id: view

    required property var announcements
    required property int start

    property int index: start
    readonly property var announcement: announcements[index]

    function show(wanted: int): void {
        index = wanted
        scroller.contentY = 0
        Announcements.markAnnouncementSeen(announcement.id)
    }

    title: "公告"
    Component.onCompleted: show(start)

    Flickable {
        id: scroller

        anchors.fill: parent
        contentHeight: body.height
        T.ScrollBar.vertical: AppScrollBar {}

        ResponsiveBody {
            id: body

            width: scroller.width
            maximumWidth: Columns.forms
            topPadding: 16
            bottomPadding: 32

            Column {
                spacing: 16

                Row {
                    spacing: 10

                    AnnouncementTypeBadge { text: view.announcement.typeLabel }
                    AppText {
                        anchors.verticalCenter: parent.verticalCenter
                        text: view.announcement.longDate
                        color: Theme.onSurfaceVariant
                    }
                }
                AppText {
                    width: parent.width
                    text: view.announcement.title
                    font: Theme.headlineSmall
                    wrapMode: Text.Wrap
                    Accessible.role: Accessible.Heading
                }
                MarkdownTextView {
                    width: parent.width
                    text: view.announcement.content
                }
                Divider {
                    width: parent.width
                    visible: view.announcements.length > 1
                }
                Repeater {
                    model: [{ label: "较新", index: view.index - 1 }, { label: "较早", index: view.index + 1 }]
                        .filter(way => way.index >= 0 && way.index < view.announcements.length)

                    AnnouncementPagerItem {
                        required property var modelData

                        width: body.availableWidth
                        label: modelData.label
                        title: view.announcements[modelData.index].title
                        onClicked: view.show(modelData.index)
                    }
                }
            }
        }
    }
}
