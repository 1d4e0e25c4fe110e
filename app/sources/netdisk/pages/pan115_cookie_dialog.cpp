#include "app/sources/netdisk/pages/pan115_cookie_dialog.h"

#include "app/sources/netdisk/drive_credentials.h"

Task<> Pan115CookieDialog::load() {
    cookie_ = co_await app<DriveCredentials>().pan115Cookie();
    emit loaded();
}

void Pan115CookieDialog::save(const QString& cookie) {
    if (const QString plain = normalizeDriveCookie(cookie); !plain.isEmpty())
        app<DriveCredentials>().savePan115Cookie(plain);
}
