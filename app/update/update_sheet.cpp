#include "app/update/update_sheet.h"

#include "app/core/notices.h"
#include "app/update/update_installer.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

void UpdateSheet::setRoute(Route* route) {
    route_ = route;
    const QString url = argument("downloadUrl").toString();
    found_ = AppContext::of(this).get<UpdateInstaller>().findDownloadedInstaller(version(), url);
    emit changed();
}

QVariant UpdateSheet::argument(const char* name) const {
    return route_ ? route_->arguments().value(QLatin1String(name)) : QVariant();
}

void UpdateSheet::show(Step step, const QString& failure) {
    step_ = step;
    failure_ = failure;
    emit changed();
}

Task<> UpdateSheet::startInstallerDownload() {
    if (step_ != Offered)
        co_return;
    progress_ = 0;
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
    auto& installer = AppContext::of(this).get<UpdateInstaller>();
    const QString url = argument("downloadUrl").toString();
    found_ = installer.findDownloadedInstaller(version(), url);
    if (!found_) {
        const UpdateInstaller::Progress watch = [sheet = QPointer(this)](double progress) {
            if (!sheet)
                return;
            sheet->progress_ = std::clamp(progress, 0.0, 1.0);
            emit sheet->changed();
        };
        const Task<QString> download = installer.downloadInstaller(version(), url, watch, cancel_.token());
        found_ = co_await download;
    }
    progress_ = 1;
    show(Completed);
    co_await installer.launchInstallerAndExit(*found_);
}

void UpdateSheet::cancel() { cancel_.cancel(); }

void UpdateSheet::retry() { show(Offered); }

Task<> UpdateSheet::openDownloadPage() {
    const QString url = argument("downloadUrl").toString();
    QString reason;
    // Only what a browser opens: the text comes from outside, and the system would run a file.
    if (urlOrigin(url).isEmpty()) {
        reason = QStringLiteral("无法打开浏览器");
    } else {
        const Task<> opening = inBackground([address = url.toStdString()] { openWithSystem(address); });
        try {
            co_await opening;
        } catch (const std::runtime_error& error) {
            reason = QString::fromUtf8(error.what());
        }
    }
    if (!reason.isEmpty())
        AppContext::of(this).get<Notices>().showSnackBar(QStringLiteral("打开浏览器失败: ") + reason, 4000);
}

void UpdateSheet::skipVersion() {
    AppContext::of(this).get<Preferences>().set("skipped_version", version());
    close();
}

void UpdateSheet::close() {
    if (route_ && canClose())
        route_->close();
}
