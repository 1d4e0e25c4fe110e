#include "app/sources/bilibili/bilibili_login.h"

#include "platform/text/log.h"

Task<> BilibiliLogin::load() {
    co_await secrets_.ready();
    cookieText_ = secrets_.text("bilibili_cookie_string").value_or(QString());
    cookies_ = parseCookieString(cookieText_);
    userInfo_ = preferences_.record("bilibili_user_info");
    if (userInfo_ && !userInfo_->is_object()) {
        logLine(QStringLiteral("已跳过无法识别的 bilibili 用户信息"));
        userInfo_.reset();
    }
}

QMap<QString, QString> parseCookieString(const QString& text) {
    QMap<QString, QString> cookies;
    for (const QString& part : text.split(';')) {
        const QString cookie = part.trimmed();
        if (const qsizetype equals = cookie.indexOf('='); equals > 0)
            cookies.insert(cookie.left(equals).trimmed(), cookie.mid(equals + 1).trimmed());
    }
    return cookies;
}
