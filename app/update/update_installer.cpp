/*
 * Downloads installers, keeps a record of the latest one in the preferences and hands it to the
 * system. A download goes to a ".part" file, is checked, gets its final name and only then enters
 * the record, so the record names a file that was complete when saved. Later calls go by that
 * record to find the file again, to replace it or to clean it up. Launching checks the publisher
 * before anything is opened, and work that may block runs in the background.
 */
#include "app/update/update_installer.h"

#include "app/update/installer_file.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"
#include "platform/text/versions.h"

#include <QDir>
#include <QProcess>
#include <QScopeGuard>

namespace {

// The three keys describe one file and are set and removed together.
const QString versionKey = QStringLiteral("downloaded_update_version");
const QString urlKey = QStringLiteral("downloaded_update_url");
const QString pathKey = QStringLiteral("downloaded_update_path");

/// Asked for the address itself and for each that it redirects to.
HttpHeaders refuseUnsafeAddress(const QString& url) {
    // Plain http is let through only for this computer itself. Throwing here ends the download,
    // also halfway through a chain of redirects.
    if (!urlOrigin(url).startsWith(QLatin1String("https://")) && !isLoopbackHost(urlHost(url)))
        throw Failure(QStringLiteral("安装包的下载地址不是安全的 https 地址"));
    return {};
}

// A file that is already gone is no failure, and one that can't be removed is only logged, so the
// callers go on and drop the record.
void removeLogged(const QString& path, const QString& message) {
    QFile file(path);
    if (!path.isEmpty() && file.exists() && !file.remove())
        logLine(message + file.errorString());
}

} // namespace

UpdateInstaller::UpdateInstaller(HttpClient& http, Clock& clock, Preferences& preferences, QString dataFolder,
                                 InstallerSystem system)
    : http_(http)
    , clock_(clock)
    , preferences_(preferences)
    , dataFolder_(std::move(dataFolder))
    , system_(std::move(system)) {}

std::optional<QString> UpdateInstaller::findDownloadedInstaller(const QString& version, const QString& url) {
    const QString path = preferences_.text(pathKey).value_or(QString());
    if (path.isEmpty() || preferences_.text(versionKey) != version || preferences_.text(urlKey) != url)
        return {};
    // The person may have changed or deleted the file since, so it is checked again on each call.
    if (isValidInstaller(path))
        return path;
    removeLogged(path, QStringLiteral("清理无效更新安装包失败: "));
    clearDownloadedInstallerRecord();
    return {};
}

void UpdateInstaller::cleanupStaleInstaller(const QString& installedVersion, const QString& latestUrl,
                                            const QString& latestVersion) {
    const auto version = preferences_.text(versionKey);
    const QString path = preferences_.text(pathKey).value_or(QString());
    if (!version && path.isEmpty())
        return;
    const bool isInstalled = version && compareVersions(installedVersion, *version) >= 0;
    // A record without a version differs from any latest one and so counts as outdated.
    const bool isOutdated = version != latestVersion || preferences_.text(urlKey) != latestUrl;
    if (!isInstalled && !isOutdated && QFile::exists(path))
        return;
    removeLogged(path, QStringLiteral("清理旧更新安装包失败: "));
    clearDownloadedInstallerRecord();
}

void UpdateInstaller::clearDownloadedInstallerRecord() {
    for (const QString& key : {versionKey, urlKey, pathKey})
        preferences_.remove(key);
}

QString UpdateInstaller::resolveUpdateDirectory() const {
    try {
        const QString downloads = QString::fromStdString(system_.downloadsFolder());
        // A folder that can't be written to is treated like one that can't be found: the client's
        // own data folder takes its place.
        if (isDirectoryWritable(downloads))
            return downloads;
    } catch (const std::runtime_error& error) {
        logLine(QStringLiteral("获取系统下载目录失败: ") + QString::fromUtf8(error.what()));
    }
    const QString folder = dataFolder_ + QStringLiteral("/updates");
    if (!QDir().mkpath(folder))
        throw Failure(QStringLiteral("无法创建下载目录: ") + folder);
    return folder;
}

QString UpdateInstaller::targetFor(const QString& version, const QString& url) const {
    const QString folder = resolveUpdateDirectory();
    const QString name = installerFileName(url, version);
    const QString ours = preferences_.text(pathKey).value_or(QString());
    // The recorded file may be replaced under its own name. For any other the name must be free,
    // so "Setup.EXE" of the person's own leads to "Setup (2).EXE".
    return ours == folder + '/' + name ? ours : freeInstallerPath(folder, name);
}

Task<QString> UpdateInstaller::downloadInstaller(QString version, QString url, Progress progress,
                                                 CancelToken cancel) {
    const QString target = targetFor(version, url);
    const QString part = target + QStringLiteral(".part");
    // Runs on every way out, also on a failure or when cancelled. After the rename there is
    // nothing left under this name.
    const auto removePart = qScopeGuard([part] { QFile::remove(part); });
    co_await fetch(url, part, progress, cancel);
    if (!isValidInstaller(part))
        throw Failure(QStringLiteral("下载内容不是有效的安装包"));
    // QFile::rename does not overwrite, so an earlier download has to go first.
    QFile::remove(target);
    QFile file(part);
    if (!file.rename(target))
        throw Failure(QStringLiteral("保存安装包失败: ") + file.errorString());
    preferences_.set(versionKey, version);
    preferences_.set(urlKey, url);
    preferences_.set(pathKey, target);
    co_return target;
}

Task<> UpdateInstaller::fetch(QString url, QString path, Progress progress, CancelToken cancel) {
    struct Size {
        qint64 received = 0;
        qint64 total = 0;
    };
    // Shared with the callback, so the counts are still at hand when the download has failed.
    const auto size = std::make_shared<Size>();
    const HttpProgress watch = [size, progress](qint64 received, qint64 total) {
        *size = {received, total};
        // Without a known total there is no fraction to report, and dividing would go wrong.
        if (total > 0)
            progress(double(received) / double(total));
    };
    HttpRequest request{.url = url,
                        .connectTimeout = 20s,
                        .idleTimeout = 60s,
                        .headersFor = refuseUnsafeAddress,
                        .cancel = cancel};
    const Task<HttpReply> download = http_.download(std::move(request), path, watch);
    try {
        const HttpReply reply = co_await download;
        if (!reply.isSuccess())
            throw Failure(QStringLiteral("下载失败，服务器返回 %1").arg(reply.status));
    } catch (const HttpConnectionError&) {
        // With 10 of 100000 bytes the download broke off and gets a message of its own. With 0 of
        // 0 nothing had begun, and the connection's own error says more.
        if (size->received >= size->total)
            throw;
        throw Failure(QStringLiteral("下载不完整: %1/%2 字节").arg(size->received).arg(size->total));
    }
    // A download may finish just as it is cancelled. Without this it would still be saved and
    // recorded.
    if (cancel.isCancelled())
        throw Cancelled();
}

Task<> UpdateInstaller::launchInstallerAndExit(QString path) {
    // Long enough to read that the client is about to close.
    co_await clock_.wait(1200ms);
    co_await checkPublisher(path);
    co_await openInstaller(path);
    co_await clock_.wait(800ms);
    system_.quit();
}

Task<> UpdateInstaller::checkPublisher(QString path) {
    const std::string file = path.toStdString();
    const Task<SignatureCheck> checking =
        inBackground([file, check = system_.checkSignature] { return check(file); });
    const SignatureCheck signature = co_await checking;
    if (signature.trusted)
        co_return;
    QString message = QString::fromStdString(signature.reason) + QStringLiteral("。安装包在 ") +
                      QDir::toNativeSeparators(path);
    const Task<> showing = inBackground([file, show = system_.showInFolder] { show(file); });
    // Showing the folder is only a help: if it fails, the refusal below must still reach the
    // caller.
    try {
        co_await showing;
    } catch (const std::runtime_error& error) {
        logLine(QStringLiteral("打开安装包所在文件夹失败: ") + QString::fromUtf8(error.what()));
    }
    throw UntrustedInstaller(message);
}

Task<> UpdateInstaller::openInstaller(QString path) {
    const Task<> opening = inBackground([file = path.toStdString(), open = system_.open] { open(file); });
    try {
        co_await opening;
        co_return;
    } catch (const std::runtime_error& error) {
        logLine(QStringLiteral("ShellExecute 启动安装包失败: ") + QString::fromUtf8(error.what()));
    }
    // Reached only when the system's way of opening failed. Explorer is started detached, so it
    // does not end with the client.
    if (!QProcess::startDetached(QStringLiteral("explorer.exe"), {QDir::toNativeSeparators(path)}))
        throw Failure(QStringLiteral("无法启动安装包: ") + path);
}
