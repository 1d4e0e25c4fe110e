#include "app/sources/netdisk/drive_requests.h"

#include "app/core/app_config_provider.h"
#include "app/library/library_item.h"
#include "platform/text/url_text.h"

Task<> driveHostsKnown(AppContext& context) {
    co_await doneWithin(context.get<Clock>(), context.get<AppConfigProvider>().ensureInitialized(), 3s);
}

HttpRequest driveRequest(const AppContext& context, const OutsideHost& host, const QString& path,
                         const FormFields& query) {
    QString url = addressOf(context, host) + path;
    QChar mark = '?';
    for (const auto& [key, value] : query) {
        url += mark + key + '=' + queryComponent(value);
        mark = '&';
    }
    HttpRequest request{.url = url, .timeout = 15s};
    request.headers.set("User-Agent", "Mozilla/5.0 (Windows NT 10.0; Win64; x64) AppleWebKit/537.36 "
                                      "(KHTML, like Gecko) Chrome/131.0.0.0 Safari/537.36");
    return request;
}

QString anyTextAt(const Json& record, const char* key) {
    return trimmedTextOrNull(valueAt(record, key)).value_or(QString());
}

QString drivesOwnWords(const Json& answer) {
    for (const char* key : {"message", "msg", "res_message", "errorMsg", "error", "error_msg"})
        if (const QString words = textAt(answer, key).trimmed(); !words.isEmpty())
            return words;
    return {};
}
