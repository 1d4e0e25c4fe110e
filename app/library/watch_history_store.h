#pragma once

#include "app/core/auth_session.h"
#include "app/library/library_item.h"

class Clock;

/// What the signed-in user has watched: one entry for each content, newest first, 100 at most.
class WatchHistoryStore : public QObject {
    Q_OBJECT

public:
    WatchHistoryStore(Preferences& preferences, const AuthSession& session, const Clock& clock)
        : preferences_(preferences)
        , session_(session)
        , clock_(clock) {}

    std::vector<LibraryItem> load();
    /// Watched now. An older entry of the same content goes.
    void addEntry(Json entry);
    void removeGroup(const QString& groupKey);
    void clear();

signals:
    void changed();

private:
    /// The keys that hold entries: the present one, then what older versions and unknown users left.
    QStringList storedKeys();
    std::optional<LibraryItem> parseEntry(const Json& stored) const;
    void save(const std::vector<LibraryItem>& entries);

    Preferences& preferences_;
    const AuthSession& session_;
    const Clock& clock_;
};
