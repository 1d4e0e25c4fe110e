/*
 * Reads and writes the service's configuration for the administrators' page. The service lists
 * entries by key: the main object is JSON kept as text in one of them, the check-in points a
 * number in another. A save loads afresh, sets the changed paths and posts the whole object, while
 * points go singly to a path of their own, one after another. When saving fails, a toast tells of
 * it and the result is empty or false; loading lets the Failure through to its caller.
 */
#include "app/admin/configuration/service_configuration.h"

#include "app/admin/console/admin_request.h"
#include "app/core/app_config_provider.h"
#include "app/core/json_path.h"
#include "app/core/notices.h"
#include "platform/text/log.h"

namespace {

const QString configurationPath = QStringLiteral("/api/admin/config");
const char* const mainKey = "app_config";
const char* const pointsKey = "points_per_check_in";

Json readMain(const QString& text) {
    const std::optional<Json> main = parseJson(text);
    if (!main || !main->is_object())
        throw UnreadableReply();
    return *main;
}

/// What the clients' older versions expect to find.
void completeMain(Json& main) {
    // Runs before the page takes its copies, so the additions are no edits, yet the next save
    // sends them. The platform objects come first, then the switches: an empty object ends up with
    // ios and android under features, each with voice_call false.
    for (const char* platform : {"features.ios", "features.android"})
        if (valueAtPath(main, platform).is_null())
            setAtPath(main, platform, Json::object());
    for (const char* call : {"features.android.voice_call", "features.ios.voice_call"})
        if (valueAtPath(main, call).is_null())
            setAtPath(main, call, false);
}

} // namespace

Task<ServiceConfiguration> loadConfiguration(AppContext& context) {
    const AdminRequest request{
        .path = configurationPath, .refusedText = QStringLiteral("获取配置失败: "), .needsCode = true};
    const Json reply = co_await sendAdminRequest(context, request);
    ServiceConfiguration loaded;
    for (const Json& entry : requiredList(valueAt(reply, "data"), "configs")) {
        const QString key = textAt(entry, "config_key");
        // A missing or null main entry leaves the empty object, while text that is no JSON object
        // throws.
        if (key == QLatin1String(mainKey) && !valueAt(entry, "config_value").is_null())
            loaded.main = readMain(textAt(entry, "config_value"));
        else if (key == QLatin1String(pointsKey))
            loaded.pointsPerCheckIn = int(intAt(entry, "config_value", loaded.pointsPerCheckIn));
    }
    completeMain(loaded.main);
    co_return loaded;
}

Task<std::optional<Json>> saveConfiguration(AppContext& context, std::map<QString, Json> changes) {
    auto& notices = context.get<Notices>();
    Json main;
    try {
        ServiceConfiguration now = co_await loadConfiguration(context);
        main = std::move(now.main);
        for (auto& [path, value] : changes)
            setAtPath(main, path, std::move(value));
        QStringList keys;
        for (const auto& [key, value] : main.items())
            keys.append(QString::fromStdString(key));
        logLine(QStringLiteral("保存主配置，包含的顶层key: ") + keys.join(QStringLiteral(", ")));
        const AdminRequest request{.path = configurationPath,
                                   .method = QStringLiteral("POST"),
                                   .body = main,
                                   .refusedText = QStringLiteral("保存配置失败: "),
                                   .mayHaveCode = true};
        co_await sendAdminRequest(context, request);
    } catch (const Failure& failure) {
        notices.showErrorToast(QStringLiteral("保存失败: ") + failure.message());
        co_return std::nullopt;
    }
    // Forced, because the provider may still count its own copy as fresh. It stands after the try,
    // where the service has already accepted the change.
    co_await context.get<AppConfigProvider>().fetchFromServer(true);
    notices.showSuccessToast(QStringLiteral("配置已保存并生效"));
    co_return main;
}

Task<bool> savePoints(AppContext& context, std::optional<Task<bool>> before, int points) {
    // An earlier refusal does not hold this number back: the awaited task catches its own Failure,
    // and only its end matters here.
    if (before)
        co_await *before;
    try {
        const Json entry{{"key", pointsKey}, {"value", QString::number(points)}};
        const AdminRequest request{.path = configurationPath + QStringLiteral("/set"),
                                   .method = QStringLiteral("POST"),
                                   .body = entry,
                                   .needsCode = true};
        co_await sendAdminRequest(context, request);
        co_return true;
    } catch (const Failure& failure) {
        context.get<Notices>().showErrorToast(QStringLiteral("保存配置失败: ") + failure.message());
        co_return false;
    }
}
