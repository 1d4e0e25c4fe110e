#pragma once

#include "app/sources/quark/folder_stats.h"
#include "app/sources/quark/quark_shares.h"

/// The person's Quark cloud drive. Every screen of the drive goes through it. App-wide.
///
/// Each operation forwards to the part that does it, where it is described. Failures are a `QuarkFailure`,
/// which says whether signing in would help:
///
///     try {
///         entries_ = co_await app<QuarkDriveClient>().listFolder(folderId_);
///     } catch (const QuarkFailure& failure) {
///         needsSignIn_ = failure.kind() == QuarkFailure::Kind::signInNeeded;
///         problem_ = failure.message();
///     }
class QuarkDriveClient : public QObject {
    Q_OBJECT

public:
    QuarkDriveClient(HttpClient& http, const AppContext& context, QuarkCookieCache& cache, Clock& clock)
        : session_(http, context, cache)
        , files_(session_)
        , playback_(session_, clock)
        , shares_(session_, files_, playback_, clock) {
        connect(&session_, &QuarkSession::accountChanged, this, &QuarkDriveClient::accountChanged);
        connect(&session_, &QuarkSession::accountChanged, &folderStats_, &QuarkFolderStatsCache::clear);
    }

    QuarkSession& session() { return session_; }
    QuarkFolderStatsCache& folderStats() { return folderStats_; }
    QuarkHosts hosts() const { return session_.hosts(); }

    Task<> initialize() { return session_.initialize(); }
    Task<bool> restoreFromCache() { return session_.restoreFromCache(); }
    Task<QString> currentCookie() { return session_.currentCookie(); }
    bool isSignedIn() const { return session_.isSignedIn(); }
    Task<> signInWithCookie(QString cookie) { return session_.signInWithCookie(cookie); }
    void logout() { session_.logout(); }
    Task<Json> memberInfo() { return session_.memberInfo(); }
    HttpHeaders mediaHeaders(const QString& url) const { return session_.mediaHeaders(url); }

    Task<std::vector<Json>> listFolder(QString folderId) { return files_.listFolder(folderId); }
    Task<Json> fileInfo(QString fileId) { return files_.fileInfo(fileId); }
    Task<QuarkSearchResult> search(QString query, int page) { return files_.search(query, page); }
    Task<QuarkSearchResult> videoLibraryPage(int page, QString sort) {
        return files_.videoLibraryPage(page, sort);
    }
    Task<std::vector<Json>> recentPlays() { return files_.recentPlays(); }

    Task<QuarkPlayInfo> getPlayInfo(QString fileId, QuarkPlayWish wish = {}) {
        return playback_.getPlayInfo(fileId, wish);
    }
    Task<QStringList> probeQuarkResolutions(QString fileId) {
        return playback_.probeQuarkResolutions(fileId);
    }
    Task<QString> directDownloadUrl(QString fileId) { return playback_.directDownloadUrl(fileId); }

    Task<QuarkShareContents> shareContents(QString link, QString passcode) {
        return shares_.shareContents(link, passcode);
    }
    Task<QuarkBatchSaveResult> saveShareFiles(std::vector<Json> items) {
        return shares_.saveShareFiles(std::move(items));
    }
    Task<QuarkShares::Saved> saveShareFile(QuarkShareFileRecord file) { return shares_.saveShareFile(file); }
    Task<QuarkShares::Playable> saveShareAndPlay(QuarkShareFileRecord file) {
        return shares_.saveShareAndPlay(file);
    }

signals:
    /// Somebody else is signed in, or nobody: what a screen shows of the drive is no longer theirs.
    void accountChanged();

private:
    QuarkSession session_;
    QuarkFiles files_;
    QuarkPlayback playback_;
    QuarkShares shares_;
    QuarkFolderStatsCache folderStats_{files_};
};
