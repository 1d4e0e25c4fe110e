import QtQuick
import Kivora.Announcements
import Kivora.Ui

/// The last few announcements, and the way to all of them.
LabeledSegmentedGroup {
    title: "公告"
    visible: Announcements.recent.length > 0
    trailing: TextButton {
        text: "全部"
        onClicked: Announcements.openAnnouncementDetail()
    }

    Repeater {
        model: Announcements.recent

        SegmentedListItem {
            id: item

            required property var modelData

            AnnouncementListRow { announcement: item.modelData }
        }
    }
}
