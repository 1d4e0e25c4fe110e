#include "app/sources/quark_browser/quark_entry_page.h"

#include "app/core/navigator.h"
#include "app/sources/quark/quark_drive_client.h"
#include "platform/text/log.h"

Task<> QuarkEntryPage::checkLogin() {
    try {
        // Whether the drive still knows it is for the drive's page to find out, which also asks for a new
        // one.
        co_await app<QuarkDriveClient>().currentCookie();
        openFileList();
    } catch (const Failure& failure) {
        logLine(QStringLiteral("登录状态检查失败: ") + failure.message());
        problem_ = QStringLiteral("请先登录夸克云盘");
    }
    isChecking_ = false;
    emit changed();
}

Task<> QuarkEntryPage::startLogin() {
    const QVariant answer = co_await app<Navigator>().open("QuarkLoginPage");
    if (answer.toBool())
        openFileList();
}

void QuarkEntryPage::openFileList() {
    app<Navigator>().show("QuarkDrivePage", {{"folderId", "0"}, {"title", QStringLiteral("夸克云盘")}});
    emit closeRequested();
}
