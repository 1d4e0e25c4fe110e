import QtQuick
import QtQuick.Templates as T
import Kivora.Announcements
import Kivora.Ui

/// All that the service has told, newest first.
AppPage {
    id: view

    required property var announcements

    title: "全部公告"

    Flickable {
        id: scroller

        anchors.fill: parent
        contentHeight: body.height
        T.ScrollBar.vertical: AppScrollBar {}

        ResponsiveBody {
            id: body

            width: scroller.width
            maximumWidth: Columns.lists
            topPadding: 12
            bottomPadding: 32

            SegmentedList {
                Repeater {
                    model: view.announcements

                    SegmentedListItem {
                        id: item

                        required property int index
                        required property var modelData

                        AnnouncementListRow {
                            announcement: item.modelData
                            focus: item.index === 0
                        }
                    }
                }
            }
        }
    }
}
