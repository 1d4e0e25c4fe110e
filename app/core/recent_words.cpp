/*
 * Keeps a list of words in the preferences under a key made for the current user, reading it anew
 * on each call.
 */
#include "app/core/recent_words.h"

#include "app/core/user_key.h"

QString RecentWords::userKey() const {
    const AppContext& context = page_.context();
    // The colons reach the free function, which the member of the same name hides.
    return ::userKey(context.get<Preferences>(), context.get<AuthSession>(), key_);
}

QStringList RecentWords::words() const {
    return page_.context().get<Preferences>().texts(userKey()).value_or(QStringList());
}

void RecentWords::save(const QStringList& words) {
    page_.context().get<Preferences>().set(userKey(), Json(words));
    emit changed();
}

void RecentWords::add(const QString& word) {
    const QString plain = word.trimmed();
    if (plain.isEmpty())
        return;
    QStringList all = words();
    // A known word moves to the front: with most_ at 3, adding c to a, b, c gives c, a, b.
    all.removeAll(plain);
    all.prepend(plain);
    save(all.mid(0, most_));
}

void RecentWords::remove(const QString& word) {
    QStringList all = words();
    if (all.removeAll(word) > 0)
        save(all);
}

void RecentWords::clear() {
    page_.context().get<Preferences>().remove(userKey());
    emit changed();
}
