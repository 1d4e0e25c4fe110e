/*
 * Turns a key into "user:7:key" for owner 7, moving a record without owner there at first use;
 * with owner 0 the key stays as it is.
 */
#include "app/core/user_key.h"

QString userKey(Preferences& preferences, const AuthSession& session, const QString& key) {
    const qint64 owner = session.recordOwnerId();
    if (owner == 0)
        return key;
    const QString own = QStringLiteral("user:%1:%2").arg(owner).arg(key);
    if (!preferences.contains(own) && preferences.contains(key)) {
        preferences.set(own, preferences.value(key));
        preferences.remove(key);
    }
    return own;
}
