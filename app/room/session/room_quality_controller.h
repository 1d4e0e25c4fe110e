#pragma once

#include "app/core/auth_session.h"
#include "app/player/page/playback_quality_state.h"
#include "app/room/session/player_description.h"
#include "platform/async/latest_run.h"

/// What the service gives for an episode of a drive in one quality.
struct RoomQualityResolvedSource {
    /// The "quark://" source that it belongs to.
    QString source;
    OwnQualitySource playable;
    QString resolution;
    QStringList offered;
    milliseconds expiresAt{};

    static RoomQualityResolvedSource fromJson(const Json& reply, milliseconds now);
};

/// A person's own quality in a room that plays from the Quark drive. Kept for each user and room; the others
/// in the room see what the room plays.
class RoomQualityController : public QObject {
    Q_OBJECT

public:
    /// Asks the service for an episode's address in a quality.
    using Fetch = std::function<Task<Json>(int episode, QString source, QString quality, bool force)>;

    RoomQualityController(Clock& clock, Preferences& preferences, QString preferenceKey, Fetch fetch);

    static QString preferenceKeyFor(const QString& username, const QString& roomCode);

    /// An empty source has no qualities.
    void setSource(int episode, const QString& source);
    /// The address to play in place of the room's.
    std::optional<OwnQualitySource> resolvedSource() const;
    bool isOwnQualityChosen() const { return choice_ != QLatin1String("follow"); }
    bool hasSource() const { return !source_.isEmpty(); }
    /// What plays now is the person's own choice and has not been given up on.
    bool usesOwnQuality() const { return isOwnQualityChosen() && resolvedSource(); }
    PlaybackQualityState* state() { return &state_; }

    Task<> selectQuality(QString quality);
    /// The offered qualities anew, as when the list is opened.
    Task<> refreshOptions();
    Task<> applySelectedQuality(bool force = false);
    /// After its player failed: once more with a new address, then the room's quality.
    Task<> applyOwnQualityOnce();

signals:
    /// There is another address to play, or the same one is worth a new player.
    void playerChangeWanted(bool isRetry);
    void failed(const QString& text);

private:
    Task<> loadQuality(QString quality, bool apply, bool force = false);
    Task<RoomQualityResolvedSource> resolve(QString quality, bool force);
    void fallBackToRooms();
    void publish(bool isLoading = false, const QString& error = {}, std::optional<QStringList> offered = {});

    Clock& clock_;
    Preferences& preferences_;
    QString preferenceKey_;
    Fetch fetch_;
    PlaybackQualityState state_;
    QString choice_;
    int episode_ = -1;
    QString source_;
    int generation_ = 0;
    bool hasRetried_ = false;
    std::optional<RoomQualityResolvedSource> resolved_;
    std::optional<Task<>> inFlight_;
    QHash<QString, RoomQualityResolvedSource> cache_;
};
