#include "app/core/user_key.h"

QString userKey(Preferences& preferences, const AuthSession& session, const QString& key) {
    if (session.userId() == 0)
        return key;
    const QString own = QStringLiteral("user:%1:%2").arg(session.userId()).arg(key);
    if (!preferences.contains(own) && preferences.contains(key)) {
        preferences.set(own, preferences.value(key));
        preferences.remove(key);
    }
    return own;
}
