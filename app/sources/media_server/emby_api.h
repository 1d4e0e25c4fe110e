#pragma once

#include "app/sources/media_server/emby_addresses.h"
#include "app/sources/media_server/emby_client_profile.h"
#include "app/sources/media_server/emby_failure.h"
#include "app/sources/media_server/playback_request.h"
#include "platform/http/http_client.h"

/// The requests to one media server, with one session. Its answers are the server's own records. Every
/// failure is an EmbyFailure that says what went wrong.
///
/// Whoever changes to another server destroys it: what it was still asking is Cancelled, and nothing more is
/// sent.
class EmbyApi : public QObject {
    Q_OBJECT

public:
    struct Session {
        QString accessToken;
        QString userId;
        /// The name of the profile that the server has let in.
        QString profile;
    };
    /// The texts of a query, in their order.
    using Query = FormFields;

    EmbyApi(HttpClient& http, QString server, QString deviceId)
        : http_(http)
        , server_(std::move(server))
        , deviceId_(std::move(deviceId)) {}

    const QString& server() const { return server_; }
    bool isLoggedIn() const { return !session_.accessToken.isEmpty() && !session_.userId.isEmpty(); }
    Session session() const;
    /// Goes on with a session of an earlier run.
    void resume(const Session& session);
    EmbyAddresses addresses() const { return {server_, session_.accessToken}; }

    /// As the client that it was last; a server that knows only others is asked as those, one after the
    /// other.
    Task<> login(QString username, QString password);
    /// Never fails.
    Task<> logout();
    Task<Json> getUser();
    Task<Json> getPublicSystemInfo();
    /// Asks the server for its name, and goes on at the address that this leads to: a sign-in would not
    /// arrive at a server that only redirects. Empty when it does not say.
    Task<QString> findServer();

    /// The libraries that hold films or series.
    Task<Json> getViews();
    Task<Json> getLatestItems(int limit, QString libraryId = {});
    Task<Json> getNextUp();
    Task<Json> getResumeItems();
    Task<Json> getRecommendedItems();
    Task<Json> getSearchRecommendations();
    /// These two give {"Items", "TotalRecordCount"}, 20 items from that index on.
    Task<Json> getLibraryItems(QString itemTypes, QString libraryId, QString sortBy, QString sortOrder,
                               int start);
    Task<Json> getFavoriteItems(QString itemTypes, int start);
    Task<Json> searchItems(QString text);

    Task<Json> getItem(QString itemId);
    Task<Json> getSimilarItems(QString itemId);
    Task<Json> getSeasons(QString seriesId);
    /// Of all seasons when none is named.
    Task<Json> getEpisodes(QString seriesId, QString seasonId = {});
    Task<Json> setFavorite(QString itemId, bool isFavorite);

    Task<Json> getPlaybackInfo(QString itemId);
    /// The address, as a text, that the film of a media source plays from.
    Task<Json> getStreamAddress(QString itemId, Json mediaSource, QDateTime now);
    /// 0 for what was never played.
    Task<Json> getResumePosition(QString itemId);
    Task<Json> reportPlayback(EmbyPlayback playback);

private:
    struct Operation;

    const EmbyClientProfile& profile() const { return embyClientProfiles[profile_]; }
    HttpHeaders headers() const;
    HttpRequest request(const QString& method, const QString& path, const Query& query = {}) const;
    Task<Json> ask(Operation operation, QString itemId = {}, Query more = {}, Json body = {});
    Task<Json> askForItems(Operation operation, QString itemId = {}, Query more = {});
    Task<> loginAsThisClient(QString username, QString password);

    HttpClient& http_;
    QString server_;
    QString deviceId_;
    Session session_;
    size_t profile_ = 0;
};
