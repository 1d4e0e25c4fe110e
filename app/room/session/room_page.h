#pragma once

#include "app/core/screen.h"
#include "app/room/session/room_actions.h"
#include "app/room/session/room_messages.h"
#include "app/room/session/room_return.h"

Q_MOC_INCLUDE("app/chat/room_chat.h")
Q_MOC_INCLUDE("app/player/page/playback_quality_state.h")
Q_MOC_INCLUDE("app/room/panels/room_background.h")
Q_MOC_INCLUDE("app/room/panels/room_bot.h")
Q_MOC_INCLUDE("app/room/panels/room_speech.h")
Q_MOC_INCLUDE("app/voice_chat/room_voice.h")

class PlaybackQualityState;
class RoomBackground;
class RoomBot;
class RoomChat;
class RoomSpeech;
class RoomVoice;
struct RoomParts;

/// One room while a person is in it: the film, the others and the talk. Its parts each look after one thing;
/// this brings them together, hands each message to whom it concerns, and lets go of everything at the end.
class RoomPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// The record of the room, as the service gives it.
    Q_PROPERTY(QVariantMap room MEMBER room_ NOTIFY isOpenChanged)
    Q_PROPERTY(Route* route MEMBER route_ NOTIFY routeChanged)
    /// These are there once `isOpen` is true.
    Q_PROPERTY(bool isOpen READ isOpen NOTIFY isOpenChanged)
    Q_PROPERTY(RoomState* state READ state NOTIFY isOpenChanged)
    Q_PROPERTY(RoomPlayer* player READ player NOTIFY isOpenChanged)
    Q_PROPERTY(RoomActions* actions READ actions NOTIFY isOpenChanged)
    Q_PROPERTY(RoomChannel* channel READ channel NOTIFY isOpenChanged)
    Q_PROPERTY(RoomChat* chat READ chat NOTIFY isOpenChanged)
    Q_PROPERTY(PlaybackQualityState* quality READ quality NOTIFY isOpenChanged)
    Q_PROPERTY(RoomVoice* voice READ voice NOTIFY isOpenChanged)
    Q_PROPERTY(RoomBot* bot READ bot NOTIFY isOpenChanged)
    Q_PROPERTY(RoomBackground* background READ background NOTIFY isOpenChanged)
    Q_PROPERTY(RoomSpeech* speech READ speech NOTIFY isOpenChanged)
    /// What is said in the chat also flies over the film.
    Q_PROPERTY(bool showsBullets READ showsBullets WRITE setShowsBullets NOTIFY showsBulletsChanged)
    /// The keyboard belongs to the chat, and nothing may take it away.
    Q_PROPERTY(bool isWriting READ isWriting WRITE setWriting)
    /// Beside a film that takes the whole page.
    Q_PROPERTY(bool isChatOpen MEMBER isChatOpen_)
    /// Both as they were before the person had to come in again.
    Q_PROPERTY(bool wasWriting READ wasWriting NOTIFY isOpenChanged)
    Q_PROPERTY(bool wasChatOpen READ wasChatOpen NOTIFY isOpenChanged)
    /// What the service tells every room; empty when there is nothing.
    Q_PROPERTY(QString announcement READ announcement NOTIFY announcementChanged)

public:
    RoomPage();
    ~RoomPage() override;

    bool isOpen() const { return bool(parts_); }
    RoomState* state() const;
    RoomPlayer* player() const;
    RoomActions* actions() const;
    RoomChannel* channel() const;
    RoomChat* chat() const;
    PlaybackQualityState* quality() const;
    RoomVoice* voice() const;
    RoomBot* bot() const;
    RoomBackground* background() const;
    RoomSpeech* speech() const;
    bool isWriting() const { return isWriting_; }
    void setWriting(bool isWriting);
    bool wasWriting() const { return returned_.isWriting; }
    bool wasChatOpen() const { return returned_.isChatOpen; }
    bool showsBullets() const;
    /// Kept for every room.
    void setShowsBullets(bool shows);
    const QString& announcement() const { return announcement_; }

    Q_INVOKABLE void retryConnection();
    Q_INVOKABLE void forceSyncToOwner();
    Q_INVOKABLE void openEpisodePicker() { pickEpisode(); }
    /// From the person's own drive, for this player alone.
    Q_INVOKABLE void openSubtitlePicker() { pickSubtitle(); }
    /// Kept for every room.
    Q_INVOKABLE void setAutoSync(bool isOn);
    Q_INVOKABLE void setShowsSystemMessages(bool isOn);
    Q_INVOKABLE void setSyncTolerance(int seconds);
    Q_INVOKABLE void selectQuality(const QString& quality);
    Q_INVOKABLE void refreshQualities();
    Q_INVOKABLE void setFullscreen(bool isFullscreen);
    /// The person wants to leave; a result that nobody has seen comes first.
    Q_INVOKABLE void leaveWithSettlement() { leave(); }

signals:
    void routeChanged();
    void isOpenChanged();
    void announcementChanged();
    void showsBulletsChanged();
    /// A line from the service that is to fly over the film.
    void bulletArrived(const QString& text);

protected:
    void opened() override { initRoomPage(); }

private:
    void initRoomPage();
    void connectParts();
    void afterFirstFrame();
    /// Not before there is a player, which also ends it.
    Task<> becomeMiniAgain();
    void rebuildForQuality(bool isRetry);
    /// After a break, or when the room changed while one was on the way into it.
    Task<> catchUpWithRoom();
    void onSocketMessage(const QString& frame);
    void dispatch(RoomMessageKind kind, const Json& message);
    /// What the owner's client writes into the chat steers the others' pages.
    void onOwnersLine(const Json& message);
    Task<> showProgressNotice(QString line);
    Task<> pickEpisode();
    Task<> pickSubtitle();
    Task<> loadGlobalAnnouncement();
    void setAnnouncement(const QString& text);
    void onWatchTick(milliseconds position);
    Task<> showWatchFinished();
    Task<> leave();
    /// Without being asked: what was opened from the room goes as well.
    void closeWithAllAbove(const QVariant& answer = {});
    /// The opener joins again and finds the room as it is now.
    void leaveRoomWithCode();
    void recordRoomHistory(std::optional<milliseconds> position);
    /// As soon as the page closes, not once its exit animation is over.
    void tearDown();
    void restoreDefaultRoomOrientation();

    QVariantMap room_;
    QPointer<Route> route_;
    QString announcement_;
    std::unique_ptr<RoomParts> parts_;
    RoomReturn::Things returned_;
    bool isWriting_ = false;
    bool isChatOpen_ = false;
    bool isTornDown_ = false;
};
