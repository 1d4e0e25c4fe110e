#pragma once

#include "app/core/auth_session.h"
#include "app/core/locale_notifier.h"

/// The service said no. The message is its own text, or a fixed one.
class RoomRefusal : public Failure {
public:
    RoomRefusal(QString message, const HttpReply& reply)
        : Failure(std::move(message))
        , status(reply.status)
        , replyText(reply.text()) {}

    long status;
    /// The whole answer, for those who show it.
    QString replyText;
};

/// What the lobby asks of the service. App-wide. Every call fails with a text for the person, a RoomRefusal
/// when the service answered.
class RoomApi : public QObject {
    Q_OBJECT

public:
    RoomApi(ApiClient& api, AuthSession& session, LocaleNotifier& language)
        : api_(api)
        , session_(session)
        , language_(language) {}

    struct Lists {
        Json publicRooms = Json::array();
        /// Those that the person created or joined.
        Json myRooms = Json::array();
    };
    /// Without the playlists.
    Task<Lists> listRooms();
    Task<Lists> listRoomsFull();
    Task<Json> listActiveRooms();

    /// Gives the record of the new room. When its answer is lost, it may be there all the same: who then asks for
    /// the same again gets that one.
    Task<Json> createRoom(Json room, HttpHeaders headers = {});
    /// Gives the record of the room, which one is a member of from then on.
    Task<Json> joinAndFetch(QString code);
    Task<Json> fetchRoom(QString code);
    Task<> leaveRoom(QString code);
    Task<> deleteRoom(QString code);
    /// The films that are shown to everybody, the next one first.
    Task<Json> listScreenings();
    /// Puts what is to be played into a room.
    Task<> importPlaylist(QString code, Json body);
    struct Renewal {
        /// The room's record as it is then.
        Json room;
        /// Something was renewed.
        bool isRefreshed = false;
    };
    /// Has the service fetch a fresh address for an episode that comes from a drive or a video site. `kind`
    /// is VideoSource::Renewal::kind. Unless it is forced, one that still plays stays.
    Task<Renewal> renewEpisode(QString code, QString kind, int episode, bool isForced = true);

    /// New addresses that this client has found for some of a room's episodes.
    struct Addresses {
        std::vector<int> episodes;
        /// Their entries of "video_urls", in the same order, each with its "base_url".
        Json entries = Json::array();
    };
    /// The others in the room get them, too. The service passes over those whose film has left its place.
    Task<> shareAddresses(QString code, QString kind, Addresses found);

    /// The code that friends name when they register. None when there is none or it cannot be had now.
    Task<std::optional<QString>> fetchInvitationCode();

signals:
    void perhapsCreated();

private:
    /// The room of the last request that got no answer.
    Task<Json> findUnanswered();

    struct Attempt {
        qint64 owner = 0;
        Json room;
        /// The rooms that its owner had; unknown before the first list.
        std::optional<QSet<QString>> codesBefore;
    };

    Attempt unanswered_;
    std::optional<QSet<QString>> codes_;
    qint64 codesOwner_ = 0;
    ApiClient& api_;
    AuthSession& session_;
    LocaleNotifier& language_;
    std::optional<QString> invitationCode_;
    qint64 invitationCodeOwner_ = 0;
};
