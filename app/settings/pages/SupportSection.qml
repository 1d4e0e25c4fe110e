import QtQuick
import Kivora.Core
import Kivora.SettingsPages
import Kivora.Ui

/// Help, the client itself and the account.
LabeledSegmentedGroup {
    id: section

    required property SettingsPage page

    title: AppStrings.text("帮助与支持", "Help & Support")

    PageTile {
        page: "CrashLogPage"
        iconName: "bug_report"
        isIconOutlined: true
        title: AppStrings.text("崩溃日志", "Crash Logs")
    }
    ChevronTile {
        iconName: "help_outline"
        title: AppStrings.text("使用教程", "Tutorial")
        onClicked: section.page.openWebPage("/")
    }
    ChevronTile {
        iconName: "update"
        title: AppStrings.text("更新历史", "Update History")
        onClicked: section.page.openWebPage("/changelog/")
    }
    PageTile {
        page: "MyReportsPage"
        iconName: "report"
        title: AppStrings.text("我的举报", "My Reports")
    }
    PageTile {
        page: "AboutPage"
        iconName: "info"
        isIconOutlined: true
        title: AppStrings.text("关于", "About")
    }
    PageTile {
        visible: AuthSession.isSignedIn && Navigator.knows(page)
        page: "ChangeEmailPage"
        arguments: ({email: AuthSession.email})
        iconName: "alternate_email"
        title: "换绑邮箱"
        subtitle: AuthSession.email || "未绑定邮箱"
    }
    ChevronTile {
        iconName: "logout"
        title: AppStrings.text("退出登录", "Logout")
        onClicked: section.page.askToLogOut()
    }
}
