#include "app/admin/releases/app_version.h"

const std::vector<AppSystem>& AppSystem::all() {
    static const std::vector<AppSystem> systems{
        {QStringLiteral("android"), QStringLiteral("Android"), QStringLiteral("android")},
        {QStringLiteral("ios"), QStringLiteral("iOS"), QStringLiteral("phone_iphone")},
        {QStringLiteral("windows"), QStringLiteral("Windows"), QStringLiteral("desktop_windows")},
        {QStringLiteral("mac"), QStringLiteral("Mac"), QStringLiteral("desktop_mac")}};
    return systems;
}

AppSystem AppSystem::of(const QString& value) {
    const auto known = std::ranges::find(all(), value, &AppSystem::value);
    return known != all().end() ? *known : AppSystem{value, value, QStringLiteral("devices_other")};
}

AppVersion readAppVersion(const Json& record) {
    const Json& forced = valueAt(record, "is_force_update");
    const Json& minimum = valueAt(record, "min_version");
    AppVersion version;
    version.id = jsonText(valueAt(record, "id"));
    version.version = textAt(record, "version");
    version.system = textAt(record, "system", AppSystem::all().front().value);
    version.releaseDate = textAt(record, "release_date", QStringLiteral("未知"));
    version.minVersion = textAt(record, "min_version", minimum.is_null() ? QString() : jsonText(minimum));
    version.description = textAt(record, "description");
    version.downloadUrl = textAt(record, "download_url");
    version.isForceUpdate = forced == Json(true) || forced == Json(1);
    return version;
}
