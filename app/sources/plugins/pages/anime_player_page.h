#pragma once

#include "app/core/screen.h"
#include "app/player/video_page/watched_video.h"
#include "app/sources/plugins/pages/anime_log.h"
#include "app/sources/plugins/pages/anime_rooms.h"
#include "app/sources/plugins/rule_pages.h"
#include "platform/async/latest_run.h"

class PluginManager;
class VideoSniffSession;

/// A title that a rule has found: its episodes, and the one that plays. Owned by its view, and the browser
/// that searches the episodes' pages for their videos by it.
class AnimePlayerPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString pluginName MEMBER pluginName_)
    /// Of the title's page on its site.
    Q_PROPERTY(QString url MEMBER url_)
    Q_PROPERTY(QString title MEMBER title_)
    Q_PROPERTY(bool isLoading READ isLoading NOTIFY changed)
    /// An episode's video is being searched for.
    Q_PROPERTY(bool isParsing READ isParsing NOTIFY changed)
    Q_PROPERTY(QString problem READ problem NOTIFY changed)
    /// Maps with "index" and "name": each server of the site has the episodes once more.
    Q_PROPERTY(QVariantList lines READ lines NOTIFY linesChanged)
    Q_PROPERTY(int lineIndex READ lineIndex WRITE chooseLine NOTIFY linesChanged)
    /// The names of those in the chosen line.
    Q_PROPERTY(QStringList episodes READ episodes NOTIFY linesChanged)
    /// The one that plays or is about to; empty for none.
    Q_PROPERTY(QString episodeName READ episodeName NOTIFY changed)
    Q_PROPERTY(QString status READ status NOTIFY changed)
    Q_PROPERTY(QString videoUrl READ videoUrl NOTIFY changed)
    /// The player that is there waits for the episode's next address.
    Q_PROPERTY(bool isGoingOn READ isGoingOn NOTIFY changed)
    Q_PROPERTY(QString videoTitle READ videoTitle NOTIFY changed)
    /// In milliseconds.
    Q_PROPERTY(double startPosition READ startPosition NOTIFY changed)
    Q_PROPERTY(AnimeLog* log READ log CONSTANT)
    Q_PROPERTY(WatchedVideo* watched READ watched CONSTANT)

public:
    AnimePlayerPage();
    ~AnimePlayerPage() override;

    bool isLoading() const { return isLoading_; }
    bool isParsing() const { return isParsing_; }
    const QString& problem() const { return problem_; }
    QVariantList lines() const;
    int lineIndex() const { return lineIndex_; }
    void chooseLine(int index);
    QStringList episodes() const;
    const QString& episodeName() const { return episodeName_; }
    QString status() const;
    const QString& videoUrl() const { return videoUrl_; }
    bool isGoingOn() const { return isParsing_ && isGoingOn_; }
    QString videoTitle() const;
    double startPosition() const { return double(startPosition_.count()); }
    AnimeLog* log() { return &log_; }
    WatchedVideo* watched() { return &watched_; }

    /// Of the chosen line. The one that plays goes on where it is, at a new address.
    Q_INVOKABLE void playEpisode(int index);
    /// Addresses that were found on pages run out.
    Q_INVOKABLE void searchAgain() { play(episodePage_, episodeName_, place()); }
    Q_INVOKABLE void reload() { loadEpisodes(); }
    Q_INVOKABLE void dismissProblem() { setProblem({}); }
    Q_INVOKABLE void createRoom();
    Q_INVOKABLE void importToRoom();
    Q_INVOKABLE void download();
    Q_INVOKABLE void openLog();
    /// Copies the link in a line of the log, and offers to look for a video in it.
    Q_INVOKABLE void useLogLine(const QString& line) { takeLink(line); }
    Q_INVOKABLE void clearLog();
    Q_INVOKABLE void copyLink(const QString& link);

signals:
    void changed();
    void linesChanged();

private:
    void opened() override;
    Task<> loadEpisodes();
    Task<> prepareSniffer();
    bool restoreFromHistory();
    QStringList pagesOf(const EpisodeLine& line) const;
    Task<> play(QString link, QString name, milliseconds start);
    /// Also the same one on another server.
    bool isCurrent(int episode) const;
    /// Where the person is in the episode that plays, or would if it could.
    milliseconds place() const { return watched_.place().value_or(startPosition_); }
    /// The whole address of an episode's page.
    QString pageOf(const QString& link) const;
    void showVideo(const QString& address);
    Task<> takeLink(QString line);
    /// Empty when there is none.
    const EpisodeLine& line() const;
    Json record() const;
    AnimeEpisodes forRooms();
    void addLog(const QString& message);
    void setProblem(const QString& problem);

    QString pluginName_;
    QString url_;
    QString title_;
    AnimeLog log_;
    WatchedVideo watched_{*this};
    std::unique_ptr<VideoSniffSession> sniffer_;
    LatestRun latest_;
    std::vector<EpisodeLine> lines_;
    int lineIndex_ = 0;
    bool isLoading_ = true;
    bool isParsing_ = false;
    bool isGoingOn_ = false;
    QString problem_;
    QString episodeName_;
    /// The whole address of the page that plays.
    QString episodePage_;
    QString videoUrl_;
    milliseconds startPosition_{};
};
