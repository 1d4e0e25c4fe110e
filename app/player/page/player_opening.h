#pragma once

#include "app/player/page/player_page_context.h"

#include <QQmlEngine>
#include <QTemporaryDir>

class DownloadsController;
class HttpClient;
class VideoCacheManager;

/// Opens sources in the player of a page. Of several that overlap the latest wins; the others end with
/// Cancelled.
class PlayerOpening : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Part of a player")
    Q_PROPERTY(bool isLoading READ isLoading NOTIFY changed)
    /// A source is open: there is a picture, or sound.
    Q_PROPERTY(bool isInitialized READ isInitialized NOTIFY changed)
    /// Why there is nothing to see; empty while all is well.
    Q_PROPERTY(QString error READ error NOTIFY changed)
    /// Another try may help.
    Q_PROPERTY(bool canRetry READ canRetry NOTIFY changed)

public:
    /// Cache and downloads may be missing.
    PlayerOpening(PlayerPageContext& context, HttpClient& http, VideoCacheManager* cache,
                  DownloadsController* downloads)
        : context_(context)
        , http_(http)
        , cache_(cache)
        , downloads_(downloads) {}

    bool isLoading() const { return isLoading_; }
    bool isInitialized() const { return isInitialized_; }
    const QString& error() const { return error_; }
    bool canRetry() const { return canRetry_; }
    /// The host of the source no longer takes its address.
    bool isRefused() const { return isRefused_; }
    /// The source could not be opened since its host is in trouble.
    bool isHostAway() const { return isHostAway_; }
    /// What was opened last, as its host names it: also when a copy on this machine plays in its place.
    const MediaSource& source() const { return source_; }

    /// What the player opens for an address: the file on this machine, where there is one.
    Task<QString> resolveOfflineCopy(QString address);
    /// Fails with a text for the user, which is in error(), too.
    Task<> open(MediaSource source);
    /// The host is still looking for an address. With a problem it has given up, for good.
    void waitForAddress(const QString& problem);
    /// Why the host refuses the source that broke off; empty when it does not.
    Task<QString> findRefusal();
    /// Asks the host of the source that broke off whether it is in trouble.
    Task<bool> findWhetherHostIsAway();
    /// Nothing comes of what is being opened.
    void abandon();
    /// The player gave up on a source that was open; empty when it is tried again.
    void noteFailure(const QString& error, bool isRefused = false);

signals:
    void changed();

private:
    Task<> openInCore(MediaSource source, int run);
    Task<MediaSource> followRedirects(MediaSource source);
    Task<> openWithGuide(MediaSource source);
    Task<MediaSource> throughCache(MediaSource source);
    void mustBeNewest(int run) const;
    void setState(bool isLoading, bool isInitialized, const QString& error = {});

    PlayerPageContext& context_;
    HttpClient& http_;
    VideoCacheManager* cache_;
    DownloadsController* downloads_;
    /// Made when the first one may be needed.
    std::optional<QTemporaryDir> guides_;
    MediaSource source_;
    int run_ = 0;
    bool isLoading_ = true;
    bool isInitialized_ = false;
    bool hasLoadedOnce_ = false;
    QString error_;
    bool canRetry_ = true;
    bool isRefused_ = false;
    bool isHostAway_ = false;
};
