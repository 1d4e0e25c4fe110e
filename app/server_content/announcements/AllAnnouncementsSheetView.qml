import QtQuick
import QtQuick.Layouts
import Kivora.Announcements
import Kivora.Ui

/// All announcements; one that is chosen opens over the list.
SheetFrame {
    id: sheet

    heightFactor: 0.85
    Accessible.name: "全部公告"

    head: RowLayout {
        x: 20
        width: parent.width - 2 * x
        height: 44

        AppText {
            Layout.fillWidth: true
            text: "全部公告"
            font: Theme.titleLarge
            Accessible.role: Accessible.Heading
        }
        AppText {
            text: `共 ${Announcements.all.length} 条`
            color: Theme.onSurfaceVariant
        }
    }

    AnnouncementHeadlineRows {
        width: parent.width
        bottomPadding: 16
        announcements: Announcements.all
    }
}
