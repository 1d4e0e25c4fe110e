/*
 * Loads the log into the rows that the page shows, and copies, clears or exports it. logText_ is
 * the one source for the rows, for isEmpty and for copying. Clearing ends in a new loadLog(), so
 * the page shows what the service then holds.
 */
#include "app/settings/pages/crash_log_page.h"

#include "app/core/crash_log_service.h"
#include "app/core/notices.h"

#include <QClipboard>
#include <QGuiApplication>

Task<> CrashLogPage::loadLog() {
    isLoading_ = true;
    emit changed();
    auto& log = app<CrashLogService>();
    try {
        logText_ = co_await latest_(log.readAll());
        sizeText_ = log.sizeText();
    } catch (const Failure& failure) {
        // The error takes the place of the log: it appears in the rows, and isEmpty is false.
        // sizeText_ keeps its former value.
        logText_ = QStringLiteral("加载日志失败: ") + failure.message();
    }
    // The rows are filled before isLoading_ falls, so a view that hears changed finds them ready.
    rows_.setText(logText_);
    isLoading_ = false;
    emit changed();
}

void CrashLogPage::copyLog() {
    QGuiApplication::clipboard()->setText(logText_);
    app<Notices>().showSnackBar(QStringLiteral("日志已复制到剪贴板"));
}

Task<> CrashLogPage::clearLog() {
    Notices::Question question{.title = QStringLiteral("确认清空"),
                               .message = QStringLiteral("确定要清空所有日志吗？此操作不可撤销。"),
                               .confirmLabel = QStringLiteral("确认"),
                               .cancelLabel = QStringLiteral("取消"),
                               .isDestructive = true};
    auto& notices = app<Notices>();
    if (!co_await notices.confirm(std::move(question)))
        co_return;
    try {
        co_await app<CrashLogService>().clear();
    } catch (const Failure& failure) {
        notices.showSnackBar(QStringLiteral("清空失败: ") + failure.message());
        co_return;
    }
    // loadLog() turns a Failure into text, so the notice below still follows when rereading fails.
    co_await loadLog();
    notices.showSnackBar(QStringLiteral("日志已清空"));
}

Task<> CrashLogPage::exportLog() {
    auto& notices = app<Notices>();
    try {
        co_await app<CrashLogService>().exportLog();
        notices.showSnackBar(QStringLiteral("日志导出成功"));
    } catch (const Failure& failure) {
        notices.showSnackBar(QStringLiteral("导出失败: ") + failure.message());
    }
}
