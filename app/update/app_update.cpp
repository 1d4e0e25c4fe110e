#include "app/update/app_update.h"

#include "app/core/crash_log_service.h"
#include "app/core/version.h"
#include "platform/text/log.h"
#include "platform/text/versions.h"

namespace {

QString requiredText(const Json& json, const char* name) {
    if (!valueAt(json, name).is_string())
        throw Failure(QStringLiteral("版本信息缺少 ") + QLatin1String(name));
    return textAt(json, name);
}

/// The marks tell other programs which notes are meant for them.
QString withoutMarks(QString notes) {
    for (const char* mark : {"[!]", "[windows_update]", "[mac_update]"})
        notes.remove(QLatin1String(mark));
    return notes.trimmed();
}

} // namespace

UpdateManifest UpdateManifest::fromJson(const Json& json) {
    return {.version = requiredText(json, "version"),
            .downloadUrl = textAt(json, "download_url"),
            .description = requiredText(json, "description"),
            .minimumVersion = textAt(json, "min_version"),
            .isForced = flagAt(json, "is_force_update")};
}

bool isUpdateOffered(const UpdateManifest& manifest, const QString& installedVersion,
                     const QString& skippedVersion) {
    if (compareVersions(manifest.version, installedVersion) <= 0)
        return false;
    return manifest.isForced || manifest.version != skippedVersion;
}

bool isUpdateForced(const UpdateManifest& manifest, const QString& installedVersion) {
    return manifest.isForced && isUpdateOffered(manifest, installedVersion, {});
}

AppUpdate::AppUpdate(ApiClient& api, AuthSession& session, Preferences& preferences, Navigator& navigator,
                     QuietMoments& moments, UpdateInstaller& installer)
    : api_(api)
    , session_(session)
    , preferences_(preferences)
    , navigator_(navigator)
    , moments_(moments)
    , installer_(installer) {}

Task<> AppUpdate::checkForAppUpdate() {
    if (std::exchange(hasChecked_, true))
        co_return;
    try {
        co_await check();
    } catch (const Failure& failure) {
        logLine(QStringLiteral("检查更新失败: ") + failure.message());
    }
}

Task<> AppUpdate::check() {
    const QString installedVersion = CrashLogService::appVersionText();
    const UpdateManifest manifest = co_await fetchManifest();
    installer_.cleanupStaleInstaller(installedVersion, manifest.downloadUrl, manifest.version);
    const QString skipped = preferences_.text("skipped_version").value_or(QString());
    if (!isUpdateOffered(manifest, installedVersion, skipped))
        co_return;
    co_await moments_.next();
    // The person may have asked for it meanwhile.
    if (wasShown_)
        co_return;
    showUpdateDialog(manifest);
}

Task<UpdateManifest> AppUpdate::fetchManifest() {
    const HttpReply reply = co_await api_.get("/api/app/latest?system=windows");
    logLine(reply.text());
    const auto json = reply.json();
    if (reply.status != 200 || !json)
        throw Failure(QStringLiteral("服务器返回 %1").arg(reply.status));
    if (json->contains("error"))
        throw Failure(QStringLiteral("获取版本信息失败: ") + jsonText(valueAt(*json, "error")));
    UpdateManifest manifest = UpdateManifest::fromJson(*json);
    const QString installedVersion = CrashLogService::appVersionText();
    if (!manifest.minimumVersion.isEmpty() &&
        compareVersions(installedVersion, manifest.minimumVersion) < 0) {
        logLine(QStringLiteral("当前版本 %1 低于最低版本要求 %2，强制更新")
                    .arg(installedVersion, manifest.minimumVersion));
        manifest.isForced = true;
    }
    co_return manifest;
}

Task<> AppUpdate::lookForNewer() {
    try {
        const UpdateManifest latest = co_await fetchManifest();
        newer_.reset();
        if (compareVersions(latest.version, CrashLogService::appVersionText()) > 0)
            newer_ = latest;
        emit newerChanged();
    } catch (const Failure& failure) {
        logLine(QStringLiteral("检查更新失败: ") + failure.message());
    }
}

QString AppUpdate::newerText() const {
    return newer_ ? QStringLiteral("v%1 → v%2").arg(QLatin1String(kivoraVersion), newer_->version)
                  : QString();
}

void AppUpdate::showNewer() {
    if (newer_)
        showUpdateDialog(*newer_);
}

void AppUpdate::showUpdateDialog(const UpdateManifest& manifest) {
    wasShown_ = true;
    if (manifest.isForced)
        insistOn(manifest);
    else
        openSheet(manifest);
}

Task<QVariant> AppUpdate::openSheet(const UpdateManifest& manifest) {
    const QVariantMap arguments{{"version", manifest.version},
                                {"downloadUrl", manifest.downloadUrl},
                                {"notes", withoutMarks(manifest.description)},
                                {"isForced", manifest.isForced}};
    const Task<QVariant> answer = navigator_.open(QStringLiteral("UpdateSheet"), arguments);
    moments_.holdHandsBack();
    return answer;
}

Task<> AppUpdate::insistOn(UpdateManifest manifest) {
    do {
        bool mayGoOn = false;
        // A session that begins or ends closes all that is open.
        while (!mayGoOn) {
            const QVariant answer = co_await insisting_(openSheet(manifest));
            mayGoOn = answer.toBool();
        }
        co_await insisting_(nextSignIn());
        manifest = co_await insisting_(newestOf(manifest));
    } while (isUpdateForced(manifest, CrashLogService::appVersionText()));
}

Task<> AppUpdate::nextSignIn() {
    const int session = api_.session();
    while (session == api_.session() || !session_.isSignedIn() || session_.isLoading())
        co_await nextSignal(&session_, &AuthSession::changed);
}

Task<UpdateManifest> AppUpdate::newestOf(UpdateManifest manifest) {
    try {
        co_return co_await fetchManifest();
    } catch (const Failure& failure) {
        logLine(QStringLiteral("检查更新失败: ") + failure.message());
        co_return manifest;
    }
}
