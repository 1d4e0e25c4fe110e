#pragma once

#include "app/player/page/player_overlay.h"
#include "app/player/page/player_page_context.h"
#include "app/player/page/player_playlist.h"
#include "app/player/page/source_decisions.h"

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

public:
    PlayerOpening(PlayerPageContext& context, PlayerPlaylist& playlist)
        : context_(context)
        , playlist_(playlist) {}

    bool isLoading() const { return isLoading_; }
    bool isInitialized() const { return isInitialized_; }
    const QString& error() const { return error_; }

    CoreChoice chooseCore() const;

    /// The host's single source, or the current episode. What goes wrong is in error().
    Task<> openSource();
    /// Fails when the episode does not open; that is in error(), too.
    Task<> openEpisode(int index);
    /// Gives up what is being opened.
    void abandon();
    /// Once more what failed last.
    void retry();
    /// The player gave up on a source that was open.
    void noteFailure(const QString& error);

signals:
    void changed();

private:
    Task<> openSingle(int run);
    Task<> openEpisodeRun(int index, int run);
    Task<> openInCore(SourceRequest request, std::optional<milliseconds> start, QString audioUrl, int run);
    SourceRequest requestFor(const QString& address, const char* userAgent) const;
    /// The host's start position, when it belongs to this episode.
    milliseconds savedPosition(int episode) const;
    void mustBeNewest(int run) const;
    void setState(bool isLoading, bool isInitialized, const QString& error = {});

    PlayerPageContext& context_;
    PlayerPlaylist& playlist_;
    int run_ = 0;
    bool isLoading_ = true;
    bool isInitialized_ = false;
    bool hasLoadedOnce_ = false;
    QString error_;
    std::optional<int> failedEpisode_;
};
