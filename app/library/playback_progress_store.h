#pragma once

#include "app/core/auth_session.h"

class Clock;

/// Where the signed-in user stopped in each video, by the page's play text or an item's progress key.
class PlaybackProgressStore : public QObject {
    Q_OBJECT

public:
    PlaybackProgressStore(Preferences& preferences, const AuthSession& session, const Clock& clock)
        : preferences_(preferences)
        , session_(session)
        , clock_(clock) {}

    /// Keeps 60 days and 200 entries. The line is the one of several with the same episodes.
    void saveProgress(const QString& key, milliseconds position, const QString& title,
                      const std::optional<QString>& currentEpisode = {}, const QString& currentLine = {});
    /// A video goes by another key from now on.
    void move(const QString& fromKey, const QString& toKey);
    /// {"position": whole seconds, "timestamp", "currentEpisode", "title", "lastViewedTime"} and, where there
    /// are lines, "currentLine"; null when nothing was saved under the key.
    Json loadSavedPlaybackProgress(const QString& key);
    /// Every entry with its key as "url", newest first; one without a time stands last.
    std::vector<Json> loadAll();

    void capEntries(int maxEntries = 100);
    void purgeExpired(int maxAgeDays = 30);

private:
    Json read();
    void write(const Json& entries);
    QString storedKey();

    Preferences& preferences_;
    const AuthSession& session_;
    const Clock& clock_;
};
