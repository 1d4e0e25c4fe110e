/*
 * Runs the update sheet as a small state machine. Installing leads from Offered over Downloading
 * to Completed, and from there to the launch, which ends the client. Cancelling leads back to
 * Offered, and failures to Failed or NotTrusted, from where retry returns. A forced sheet also
 * asks for the manifest each minute and ends itself when that no longer matches.
 */
#include "app/update/update_sheet.h"

#include "app/core/browser.h"
#include "app/core/crash_log_service.h"
#include "app/core/notices.h"
#include "app/update/app_update.h"
#include "app/update/update_installer.h"
#include "platform/text/log.h"

void UpdateSheet::opened() {
    found_ = app<UpdateInstaller>().findDownloadedInstaller(version_, downloadUrl_);
    emit changed();
    // Only now may the client learn who this is.
    connect(&app<AuthSession>(), &AuthSession::changed, this, &UpdateSheet::changed);
    if (!isForced_)
        return;
    lookout_ = std::make_unique<Timer>(app<Clock>(), [this] { lookWhetherStillForced(); });
    lookout_->every(1min);
}

Task<> UpdateSheet::lookWhetherStillForced() {
    if (isUnderWay())
        co_return;
    auto& update = app<AppUpdate>();
    try {
        const UpdateManifest latest = co_await update.fetchManifest();
        const bool isForced = isUpdateForced(latest, CrashLogService::appVersionText());
        const bool isSame = latest.version == version_ && latest.downloadUrl == downloadUrl_;
        // An install may have started while the manifest was on its way, so this is asked again.
        if (isUnderWay() || (isForced && isSame))
            co_return;
        // Comes first, so that the old sheet can go before the new one opens.
        emit done();
        if (isForced)
            update.showUpdateDialog(latest);
    } catch (const Failure& failure) {
        logLine(QStringLiteral("检查更新失败: ") + failure.message());
    }
}

bool UpdateSheet::isOptional() const {
    const auto& session = app<AuthSession>();
    return !isForced_ || !session.isSignedIn() || session.isAdmin();
}

void UpdateSheet::show(Step step, const QString& failure) {
    step_ = step;
    failure_ = failure;
    emit changed();
}

Task<> UpdateSheet::startInstallerDownload() {
    // Keeps a second press from starting another download.
    if (step_ != Offered)
        co_return;
    progress_ = 0;
    // A cancelled source stays cancelled, so each attempt needs a new one.
    cancel_ = CancelSource();
    show(Downloading);
    try {
        co_await runInstallerDownload();
    } catch (const Cancelled&) {
        show(Offered);
    } catch (const UntrustedInstaller& refusal) {
        logLine(QStringLiteral("下载或安装失败: ") + refusal.message());
        show(NotTrusted, refusal.message());
    } catch (const Failure& failure) {
        logLine(QStringLiteral("下载或安装失败: ") + failure.message());
        show(Failed, failure.message());
    }
}

Task<> UpdateSheet::runInstallerDownload() {
    auto& installer = app<UpdateInstaller>();
    // Looked up again, because the file may have gone since the sheet opened.
    found_ = installer.findDownloadedInstaller(version_, downloadUrl_);
    if (!found_) {
        // The download may report once more after the sheet is gone, which the QPointer notices.
        const UpdateInstaller::Progress watch = [sheet = QPointer(this)](double progress) {
            if (!sheet)
                return;
            sheet->progress_ = std::clamp(progress, 0.0, 1.0);
            emit sheet->changed();
        };
        const Task<QString> download =
            installer.downloadInstaller(version_, downloadUrl_, watch, cancel_.token());
        found_ = co_await download;
    }
    progress_ = 1;
    // Shown before the launch, whose first pause gives time to read it.
    show(Completed);
    co_await installer.launchInstallerAndExit(*found_);
}

void UpdateSheet::cancel() { cancel_.cancel(); }

void UpdateSheet::retry() { show(Offered); }

Task<> UpdateSheet::openDownloadPage() {
    try {
        co_await ::openInBrowser(downloadUrl_);
    } catch (const Failure& failure) {
        app<Notices>().showSnackBar(QStringLiteral("打开浏览器失败: ") + failure.message(), 4000);
    }
}

void UpdateSheet::skipVersion() {
    app<Preferences>().set("skipped_version", version_);
    close();
}

void UpdateSheet::close() {
    if (canClose())
        emit done();
}
