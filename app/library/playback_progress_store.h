#pragma once

#include "app/core/auth_session.h"

class Clock;

/// Where the signed-in user stopped in each video, by the page's play text or an item's progress key. In a
/// file of its own: one that plays is saved every few seconds, and the settings may be megabytes long.
class PlaybackProgressStore : public QObject {
    Q_OBJECT

public:
    PlaybackProgressStore(QString file, Preferences& settings, const AuthSession& session, const Clock& clock)
        : file_(std::move(file))
        , settings_(settings)
        , session_(session)
        , clock_(clock) {}

    /// Keeps 60 days and 200 entries. `address` is that of the episode, or of its page: other pages may play
    /// the same one.
    void saveProgress(const QString& key, milliseconds position, const QString& title,
                      const std::optional<QString>& currentEpisode = {}, const QString& address = {});
    /// A video goes by another key from now on.
    void move(const QString& fromKey, const QString& toKey);
    /// {"position": whole seconds, "timestamp", "currentEpisode", "title", "lastViewedTime", "address"}; null
    /// when nothing was saved under the key, nor later in any episode at these addresses.
    Json loadSavedPlaybackProgress(const QString& key, const QStringList& addresses = {});
    /// Every entry with its key as "url", newest first; one without a time stands last.
    std::vector<Json> loadAll();

    void capEntries(int maxEntries = 100);
    void purgeExpired(int maxAgeDays = 30);

    /// The file itself, for what else changes all the time while something plays.
    Preferences& places();

private:
    Json read();
    void write(const Json& entries);
    Task<> takeOverFromSettings();

    QString file_;
    /// Where older versions kept them.
    Preferences& settings_;
    std::unique_ptr<Preferences> places_;
    const AuthSession& session_;
    const Clock& clock_;
};
