import QtQuick
import Kivora.AdminReports
import Kivora.Ui

/// The people whom others have reported.
AppPage {
    title: "用户举报管理"

    ReportedUsersAdminPage { id: page }

    PagedListView {
        id: list

        anchors.fill: parent
        sideMargin: 20
        topMargin: 8
        bottomMargin: 20
        spacing: 12
        pages: page.users
        errorTitle: page.users.errorText === page.noRight ? page.noRight : "加载失败"
        emptyTitle: "暂无用户举报记录"
        delegate: ReportedUserCard {
            required property var item

            width: list.rowWidth
            user: item
            onBanned: page.ban(item)
            onUnbanned: page.unban(item)
        }
    }
}
