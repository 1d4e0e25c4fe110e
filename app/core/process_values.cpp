/*
 * Reads a few run-wide values from the preferences at construction and answers from memory
 * afterwards; the setters change both. The bilibili login comes separately through
 * loadBilibiliLogin(), and until that has run its getters give empty values.
 */
#include "app/core/process_values.h"

#include "platform/text/log.h"

#include <QUuid>

ProcessValues::ProcessValues(Preferences& preferences, Secrets& secrets)
    : preferences_(preferences)
    , secrets_(secrets)
    , isPluginMirrorEnabled_(preferences.boolean("plugin_mirror_enabled").value_or(true))
    , isAppStoreMode_(preferences.boolean("app_store_mode_override").value_or(false))
    , mediaServerDeviceId_(preferences.text("emby_device_id").value_or(QString())) {
    // The first start makes up an id and stores it, so that later starts name the same device.
    if (mediaServerDeviceId_.isEmpty()) {
        mediaServerDeviceId_ = QUuid::createUuid().toString(QUuid::WithoutBraces);
        preferences.set("emby_device_id", mediaServerDeviceId_);
    }
}

void ProcessValues::setPluginMirrorEnabled(bool isOn) {
    isPluginMirrorEnabled_ = isOn;
    preferences_.set("plugin_mirror_enabled", isOn);
}

void ProcessValues::setAppStoreModeOverride(bool isOn) {
    preferences_.set("app_store_mode_override", isOn);
    isAppStoreMode_ = isOn;
}

Task<> ProcessValues::toggleAppStoreMode(Navigator& navigator) {
    // The flip is saved before the dialog opens, so declining the restart does not undo it.
    setAppStoreModeOverride(!isAppStoreMode_);
    // Chosen after the flip: isAppStoreMode_ already holds the new mode.
    const QString message =
        isAppStoreMode_
            ? QStringLiteral(
                  "已开启 App Store 模式！\n\n部分功能将被隐藏以符合商店规范。\n\n请重启应用以使更改生效。")
            : QStringLiteral("已关闭 App Store "
                             "模式！\n\n现在可以使用完整功能，包括创建房间等。\n\n请重启应用以使更改生效。");
    const QVariantMap question{{"title", QStringLiteral("🎉 隐藏功能已激活")},
                               {"message", message},
                               {"cancelLabel", QStringLiteral("知道了")},
                               {"confirmLabel", QStringLiteral("重启应用")}};
    const QVariant answer = co_await navigator.open(QStringLiteral("ConfirmDialog"), question);
    if (answer.toBool())
        emit restartWanted();
}

Task<> ProcessValues::loadBilibiliLogin() {
    // The cookie is read from the secrets, so they have to be ready first.
    co_await secrets_.ready();
    bilibiliCookieText_ = secrets_.text("bilibili_cookie_string").value_or(QString());
    bilibiliCookies_ = parseCookieString(bilibiliCookieText_);
    bilibiliUserInfo_ = preferences_.record("bilibili_user_info");
    // Readers get either a JSON object or nothing; a record of another shape is logged and
    // dropped.
    if (bilibiliUserInfo_ && !bilibiliUserInfo_->is_object()) {
        logLine(QStringLiteral("已跳过无法识别的 bilibili 用户信息"));
        bilibiliUserInfo_.reset();
    }
}

QMap<QString, QString> parseCookieString(const QString& text) {
    QMap<QString, QString> cookies;
    for (const QString& part : text.split(';')) {
        const QString cookie = part.trimmed();
        // Splits at the first equals sign and skips parts without a name: "a=1; b; =2; c=x=y"
        // gives a as "1" and c as "x=y".
        if (const qsizetype equals = cookie.indexOf('='); equals > 0)
            cookies.insert(cookie.left(equals).trimmed(), cookie.mid(equals + 1).trimmed());
    }
    return cookies;
}
