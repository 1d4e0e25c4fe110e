#pragma once

#include "app/player/page/room_player_handle.h"
#include "app/sources/media_server/pages/media_screen.h"

/// Plays one film or episode and tells the server how far the person is. Owned by its view.
class EmbyPlayerPage : public MediaScreen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString itemId MEMBER itemId_)
    /// What the opener knows already; both may be empty.
    Q_PROPERTY(QVariantMap item MEMBER item_)
    Q_PROPERTY(QVariantMap playbackInfo MEMBER playbackInfo_)
    /// The server's numbers of the streams to begin with; -1 leaves it to the server.
    Q_PROPERTY(int audioIndex MEMBER audioIndex_)
    Q_PROPERTY(int subtitleIndex MEMBER subtitleIndex_)

    Q_PROPERTY(bool isLoading READ isLoading NOTIFY changed)
    Q_PROPERTY(QString errorText READ errorText NOTIFY changed)
    /// The player's parameters; empty until all of them are known.
    Q_PROPERTY(QVariantMap video READ video NOTIFY changed)
    /// Which of the media's sound tracks is to play, counted from 0.
    Q_PROPERTY(int audioTrack READ audioTrack NOTIFY changed)

public:
    ~EmbyPlayerPage() override;
    void opened() override { startPlayback(); }

    bool isLoading() const { return isLoading_; }
    const QString& errorText() const { return errorText_; }
    const QVariantMap& video() const { return video_; }
    int audioTrack() const { return audioTrack_; }

    Q_INVOKABLE void retry() { startPlayback(); }
    Q_INVOKABLE void follow(RoomPlayerHandle* player) { player_ = player; }
    Q_INVOKABLE void remember(double position) { lastPosition_ = milliseconds(qint64(position)); }

private:
    Task<> startPlayback();
    Task<> prepare();
    /// As the player takes them.
    QVariantList subtitles(const Json& source) const;
    void report(EmbyPlayback::Event event, milliseconds position);

    QString itemId_;
    QVariantMap item_;
    QVariantMap playbackInfo_;
    int audioIndex_ = -1;
    int subtitleIndex_ = -1;
    QVariantMap video_;
    int audioTrack_ = 0;
    QString mediaSourceId_;
    QString errorText_;
    bool isLoading_ = true;
    std::optional<milliseconds> lastPosition_;
    QPointer<RoomPlayerHandle> player_;
    std::unique_ptr<Timer> reports_;
    /// Outlives the page, and with it the last report.
    QPointer<EmbyService> service_;
};
