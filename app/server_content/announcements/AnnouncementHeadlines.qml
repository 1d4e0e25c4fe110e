import QtQuick
import Kivora.Announcements
import Kivora.Core
import Kivora.Ui

/// The newest announcements, with the way to all of them when there are many. Nothing where there are none.
Column {
    id: section

    visible: Announcements.headlines.length > 0
    spacing: 4

    AccentLabel {
        x: 20
        width: parent.width - x - 8
        height: 40
        label: AppStrings.text("最新公告", "Latest Announcements")

        TextButton {
            visible: Announcements.hasMore
            text: AppStrings.text("查看全部", "View All")
            onClicked: Navigator.show("AllAnnouncementsSheet")
        }
    }
    AnnouncementHeadlineRows {
        width: parent.width
        announcements: Announcements.headlines
    }
}
