#pragma once

#include "app/core/screen.h"

/// What a person has searched for on one page, newest first. Each search has a list of its own, and each user
/// of the client sees only theirs. A member of the page's class:
///
///     Q_PROPERTY(RecentWords* recent READ recent CONSTANT)
///     RecentWords recent_{*this, "pan_search_history", 10};
///
/// RecentWordsView shows it.
class RecentWords : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the page that searches")
    Q_PROPERTY(QStringList words READ words NOTIFY changed)

public:
    /// The key is that of the preferences; of more than `most` words the oldest go.
    RecentWords(const Screen& page, const char* key, int most)
        : page_(page)
        , key_(QLatin1String(key))
        , most_(most) {}

    QStringList words() const;
    /// Puts it first; a blank one is none.
    void add(const QString& word);
    Q_INVOKABLE void remove(const QString& word);
    Q_INVOKABLE void clear();

signals:
    void changed();

private:
    QString userKey() const;
    void save(const QStringList& words);

    const Screen& page_;
    QString key_;
    int most_;
};
