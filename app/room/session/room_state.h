#pragma once

#include "app/room/session/snapshot_request_tracker.h"
#include "platform/text/json.h"

#include <QQmlEngine>

enum class RoomConnectionStatus { connecting, connected, reconnecting, disconnected, disposed };

/// What a room page shows. Changed only through RoomState::update.
struct RoomPlaybackState {
    RoomConnectionStatus connectionStatus = RoomConnectionStatus::disconnected;
    /// The page says that the connection is being restored.
    bool showReconnect = false;
    int reconnectAttempts = 0;

    int memberCount = 0;
    /// Objects with a "username".
    Json onlineUsers = Json::array();

    /// Never empty; each has a "name" and a "url".
    Json episodes = Json::array();
    int currentEpisode = 0;
    QString roomName;
    QString videoUrl;
    bool isPrivate = true;
    /// How far the owner had watched when the service was asked last.
    milliseconds savedPosition{};
    int savedEpisode = 0;

    bool isConnected() const { return connectionStatus == RoomConnectionStatus::connected; }
};

/// What the local player does.
struct RoomPlayerStatus {
    bool ready = false;
    bool playing = false;
    bool fullscreen = false;
    double speed = 1;
    milliseconds position{};
};

struct RoomSyncSettings {
    bool autoSyncEnabled = true;
    bool showSystemMessages = true;
    /// Seconds, from 1 to 10.
    int syncToleranceSeconds = 3;

    bool operator==(const RoomSyncSettings&) const = default;
};

/// What the parts of one room page know together. The page owns it, and it outlives the parts.
class RoomState : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Part of a room page")
    Q_PROPERTY(QString roomCode READ code CONSTANT)
    Q_PROPERTY(QString ownerName READ ownerName CONSTANT)
    Q_PROPERTY(bool isOwner READ isOwner CONSTANT)
    Q_PROPERTY(bool canSteer READ canSteer NOTIFY modeChanged)
    Q_PROPERTY(bool isConnected READ isConnected NOTIFY connectionChanged)
    Q_PROPERTY(bool showReconnect READ showReconnect NOTIFY connectionChanged)
    Q_PROPERTY(int reconnectAttempts READ reconnectAttempts NOTIFY connectionChanged)
    /// Maps with a "username".
    Q_PROPERTY(QVariantList onlineUsers READ onlineUsers NOTIFY peopleChanged)
    Q_PROPERTY(int viewerCount READ viewerCount NOTIFY peopleChanged)
    /// Maps with a "name" and a "url".
    Q_PROPERTY(QVariantList episodes READ episodes NOTIFY episodesChanged)
    /// Counted from 0.
    Q_PROPERTY(int currentEpisode READ episodeIndex NOTIFY episodesChanged)
    /// What it is called by; the place in the list, counted from 1, or what the names say.
    Q_PROPERTY(int episodeNumber READ episodeNumber NOTIFY episodesChanged)
    Q_PROPERTY(QString roomName READ roomName NOTIFY detailsChanged)
    Q_PROPERTY(bool isPrivate READ isPrivate NOTIFY detailsChanged)
    Q_PROPERTY(bool autoSyncEnabled READ autoSyncEnabled NOTIFY detailsChanged)
    Q_PROPERTY(bool showsSystemMessages READ showsSystemMessages NOTIFY detailsChanged)
    Q_PROPERTY(int syncToleranceSeconds READ syncToleranceSeconds NOTIFY detailsChanged)
    Q_PROPERTY(bool isFullscreen READ isFullscreen NOTIFY fullscreenChanged)

public:
    /// Reads the record that the service gives of a room.
    RoomState(Json room, const QString& myName);

    /// The record, kept up to date: what the page does not show lies only here.
    Json room;
    RoomPlayerStatus player;

    bool isConnected() const { return view_.isConnected(); }
    bool showReconnect() const { return view_.showReconnect; }
    int reconnectAttempts() const { return view_.reconnectAttempts; }
    QVariantList onlineUsers() const { return jsonToVariant(view_.onlineUsers).toList(); }
    /// Who is there; before that is known, who belongs here.
    int viewerCount() const {
        return view_.onlineUsers.empty() ? view_.memberCount : int(view_.onlineUsers.size());
    }
    QVariantList episodes() const { return jsonToVariant(view_.episodes).toList(); }
    const QString& roomName() const { return view_.roomName; }
    bool isPrivate() const { return view_.isPrivate; }
    bool autoSyncEnabled() const { return sync_.autoSyncEnabled; }
    bool showsSystemMessages() const { return sync_.showSystemMessages; }
    int syncToleranceSeconds() const { return sync_.syncToleranceSeconds; }
    bool isFullscreen() const { return player.fullscreen; }

    const RoomPlaybackState& view() const { return view_; }
    const RoomSyncSettings& sync() const { return sync_; }
    QString code() const { return textAt(room, "room_code"); }
    QString ownerName() const { return textAt(room, "owner_username"); }
    const QString& myName() const { return myName_; }
    /// It was opened for a broadcast, though films may have joined that.
    bool isForBroadcast() const { return textAt(room, "tag") == QLatin1String("live"); }
    bool isOwner() const { return isOwner_; }
    /// The owner is away, so a member watches alone and steers the player.
    bool canSteer() const { return isOwner_ || isSoloMode_; }
    /// The current episode, within the playlist.
    int episodeIndex() const;
    int episodeNumber() const { return numbers_.empty() ? 1 : numbers_[size_t(episodeIndex())]; }
    const std::vector<int>& episodeNumbers() const { return numbers_; }
    /// Its entry; the room's one address when there is no playlist.
    Json episode() const;
    /// The same with where it comes from, which stays when its address runs out.
    Json film() const;
    /// The whole playlist so.
    Json films() const;
    /// The same text for as long as this person is here, whatever address the film has by then.
    QString filmId() const;
    /// The record as others should see it: with the list and the episode of this moment.
    Json currentRoom() const;

    /// Changes what is shown and tells those whom it concerns.
    void update(const std::function<void(RoomPlaybackState&)>& change);
    void setSync(RoomSyncSettings settings);
    void setFullscreen(bool isFullscreen);
    /// Takes the members of a "room_update" that the message carries, and the episodes that follow from them.
    void takeVideo(const Json& message);
    /// An episode's entry with new addresses.
    void takeEpisode(int index, const Json& entry);
    /// The whole playlist anew, from the start of one episode.
    void takePlaylist(Json episodes, int index, const QString& videoUrl);
    /// Tells solo mode from who is there. True when it has changed.
    bool updateRoomMode();

    /// A short message over the player. Style: "", "success", "error" or "loading".
    void showRoomNotice(const QString& text, const QString& icon = {}, const QString& style = {}) {
        emit noticed(text, icon, style);
    }

    /// The playlist has changed, and where its episodes come from is being asked for.
    bool isSourcePending = false;
    bool isInBackground = false;
    bool isInVoiceCall = false;

signals:
    void connectionChanged();
    void peopleChanged();
    void episodesChanged();
    /// Name, privacy and settings.
    void detailsChanged();
    void modeChanged();
    void fullscreenChanged();
    void noticed(const QString& text, const QString& icon, const QString& style);

private:
    void noteRenewal(const Json& before, const Json& after);

    RoomPlaybackState view_;
    /// By the addresses that have taken their place, for films that nothing else tells apart.
    QHash<QString, QString> firstAddresses_;
    /// Of its episodes.
    std::vector<int> numbers_;
    RoomSyncSettings sync_;
    QString myName_;
    bool isOwner_;
    bool isSoloMode_ = false;
    bool isOwnerOnline_ = false;
};
