#pragma once

#include "app/core/auth_session.h"

#include <set>

/// An episode that was watched to its end.
struct WatchCompletionReport {
    QString videoName;
    /// What it is called by, less one.
    int episode = 0;
    qint64 playedSeconds = 0;
    /// At least half of it with others.
    bool withCompany = false;
    /// How often, as the service counts.
    std::optional<qint64> totalCount;
    std::optional<qint64> todayCount;

    QVariantMap toVariant() const;
};

/// One report of a player: where it is, and with how many people.
struct WatchTick {
    milliseconds position{};
    milliseconds duration{};
    /// Its place in the list, and what it is called by.
    int episode = 0;
    int number = 1;
    int memberCount = 1;
    bool playing = false;
    double speed = 1;
    /// Tells it from another one that takes its place in the list.
    QString film;
};

/// Counts what is really watched in a room, tells the service of finished episodes, and has the result ready
/// for the end. The day's counters survive leaving and coming back.
class WatchCompletionTracker : public QObject {
    Q_OBJECT

public:
    WatchCompletionTracker(Clock& clock, AuthSession& session, Preferences& preferences, PendingWork& pending,
                           QString roomCode, QString videoName);
    /// Reports what is left; that goes on without this.
    ~WatchCompletionTracker() override;

    void setVideoName(const QString& name) { videoName_ = name; }
    void onTick(const WatchTick& tick);
    /// The result that nobody has seen yet, once.
    std::optional<WatchCompletionReport> takePendingResult();
    bool hasPendingResult() const { return lastReport_ && !isShown_; }

signals:
    /// The film is about to end, and there is a result to show.
    void finished();

private:
    struct Watched {
        qint64 played = 0;
        qint64 together = 0;
        /// Empty while it is not known.
        QString film;
        int number = 0;
        /// Under which the service knows it, also when the room gets another one.
        QString name;
    };

    void restoreToday();
    void saveDailyStats();
    void noteFilm(const WatchTick& tick);
    /// What the service has not heard of an episode yet.
    void reportRest(int episode);
    void accumulate(const WatchTick& tick, milliseconds sinceLast);
    void judge(const WatchTick& tick);
    Task<> onEpisodeCompleted(int episode);
    /// What the service is told of an episode.
    Json reportOf(int episode, bool isCompleted);

    Clock& clock_;
    AuthSession& session_;
    Preferences& preferences_;
    PendingWork& pending_;
    QString roomCode_;
    QString videoName_;
    /// Of the day's counters, which each user of the client has for themselves.
    QString statsKey_;
    std::map<int, Watched> watched_;
    std::set<int> completed_;
    std::set<int> reported_;
    int episode_ = -1;
    int memberCount_ = 1;
    std::optional<milliseconds> lastTickAt_;
    std::optional<milliseconds> lastSaveAt_;
    std::optional<WatchCompletionReport> lastReport_;
    bool isShown_ = false;
};
