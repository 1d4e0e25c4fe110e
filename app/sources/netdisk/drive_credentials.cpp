#include "app/sources/netdisk/drive_credentials.h"

namespace {

const QString cookieKey = QStringLiteral("netdisk_pan115_cookie");

QString accountKey(const QString& drive) { return QStringLiteral("netdisk_%1_account").arg(drive); }
QString passwordKey(const QString& drive) { return QStringLiteral("netdisk_%1_password").arg(drive); }

} // namespace

Task<DriveAccount> DriveCredentials::account(QString drive) {
    co_await secrets_.ready();
    co_return DriveAccount{preferences_.text(accountKey(drive)).value_or(QString()),
                           secrets_.text(passwordKey(drive)).value_or(QString())};
}

void DriveCredentials::saveAccount(const QString& drive, const DriveAccount& account) {
    const bool keepsBlanks = drive == QLatin1String("pan123");
    preferences_.set(accountKey(drive), Json(account.account.trimmed()));
    secrets_.set(passwordKey(drive), keepsBlanks ? account.password : account.password.trimmed());
}

Task<QString> DriveCredentials::pan115Cookie() {
    co_await secrets_.ready();
    co_return secrets_.text(cookieKey).value_or(QString());
}

void DriveCredentials::savePan115Cookie(const QString& cookie) {
    secrets_.set(cookieKey, normalizeDriveCookie(cookie));
}

void DriveCredentials::clear(const QString& drive) {
    preferences_.remove(accountKey(drive));
    secrets_.remove(drive == QLatin1String("pan115") ? cookieKey : passwordKey(drive));
}

Task<bool> DriveCredentials::isConfigured(QString drive) {
    if (drive == QLatin1String("pan115")) {
        const QString cookie = co_await pan115Cookie();
        co_return !cookie.trimmed().isEmpty();
    }
    const DriveAccount known = co_await account(drive);
    co_return known.isComplete();
}

QString normalizeDriveCookie(QString text) {
    return text.replace(QStringLiteral("；"), ";")
        .replace(QStringLiteral("："), ":")
        .replace(QStringLiteral("，"), ",")
        .remove('\r')
        .remove('\n')
        .trimmed();
}
