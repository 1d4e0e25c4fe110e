/*
 * Turns a version record of the service into an AppVersion and finds systems by value in one fixed
 * table. The version keeps the raw system text and looks up label and icon when shownSystem is
 * called, so an unknown system survives reading.
 */
#include "app/admin/releases/app_version.h"

#include "platform/text/text_form.h"

const std::vector<AppSystem>& AppSystem::all() {
    static const std::vector<AppSystem> systems{
        {QStringLiteral("android"), QStringLiteral("Android"), QStringLiteral("android")},
        {QStringLiteral("ios"), QStringLiteral("iOS"), QStringLiteral("phone_iphone")},
        {QStringLiteral("windows"), QStringLiteral("Windows"), QStringLiteral("desktop_windows")},
        {QStringLiteral("mac"), QStringLiteral("Mac"), QStringLiteral("desktop_mac")}};
    return systems;
}

// A value outside the table, such as "tv", becomes its own label.
AppSystem AppSystem::of(const QString& value) {
    const auto known = std::ranges::find(all(), value, &AppSystem::value);
    return known != all().end() ? *known : AppSystem{value, value, QStringLiteral("devices_other")};
}

AppVersion readAppVersion(const Json& record) {
    AppVersion version;
    version.id = textForm(valueAt(record, "id"));
    version.version = textAt(record, "version");
    version.system = textAt(record, "system", AppSystem::all().front().value);
    version.releaseDate = textAt(record, "release_date", QStringLiteral("未知"));
    // The service may send a number here: 2 becomes "2", and null becomes empty text.
    version.minVersion = textForm(valueAt(record, "min_version"));
    version.description = textAt(record, "description");
    version.downloadUrl = textAt(record, "download_url");
    version.isForceUpdate = flagAt(record, "is_force_update");
    return version;
}
