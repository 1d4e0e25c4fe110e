#include "app/sources/quark/quark_cookie_cache.h"

#include "platform/text/log.h"

#include <QFile>

namespace {

const QString key = QStringLiteral("quarkCookie");

/// None unless it is the file of an older version.
std::optional<QString> cookieInFile(const QString& path) {
    QFile file(path);
    constexpr qint64 mostBytes = 1'000'000;
    if (path.isEmpty() || !file.open(QIODevice::ReadOnly))
        return std::nullopt;
    const Json content = parseJson(file.read(mostBytes)).value_or(Json());
    const Json& cookie = valueAt(valueAt(content, "user"), "cookie");
    return cookie.is_string() ? std::optional(cookie.get<QString>()) : std::nullopt;
}

} // namespace

Task<QString> QuarkCookieCache::readCookie() {
    co_await secrets_.ready();
    if (!olderFile_.isEmpty()) {
        const QString path = std::exchange(olderFile_, QString());
        if (const std::optional<QString> older = cookieInFile(path)) {
            if (!older->isEmpty() && !secrets_.text(key))
                secrets_.set(key, *older);
            if (!QFile::remove(path))
                logLine(QStringLiteral("清除缓存错误: ") + path);
        }
    }
    co_return secrets_.text(key).value_or(QString());
}

void QuarkCookieCache::writeCookie(const QString& cookie) { secrets_.set(key, cookie); }

void QuarkCookieCache::clear() { secrets_.remove(key); }
