import QtQuick
import Kivora.Announcements
import Kivora.Ui

/// All announcements; one that is chosen opens over the list.
SheetFrame {
    id: sheet

    heightFactor: 0.85
    Accessible.name: "全部公告"

    head: SheetHead {
        title: "全部公告"
        subtitle: `共 ${Announcements.all.length} 条`
    }

    AnnouncementHeadlineRows {
        width: parent.width
        bottomPadding: 16
        announcements: Announcements.all
    }
}
