#pragma once

#include "app/core/notices.h"
#include "app/player/page/player_page_context.h"

#include <QTemporaryDir>

class HttpClient;

/// The subtitles of a player that are not in its media: those that the host names and those that the person
/// adds. What comes with a host is fetched over the network only; a file of this machine is read when the
/// person names it.
class PlayerSubtitles : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Part of a player")

public:
    struct Entry {
        QString url;
        QString title;
        /// Of a cloud drive's file.
        QString fid;
        QString language;
        /// A JSON object of request headers, or nothing.
        QString headers;
        bool isPersonsOwn = false;
        /// Named by the host.
        bool isHosts = false;
    };

    PlayerSubtitles(PlayerPageContext& context, HttpClient& http, Notices& notices)
        : context_(context)
        , http_(http)
        , notices_(notices) {}

    const std::vector<Entry>& entries() const { return entries_; }
    /// The entry that is shown; -1 for none.
    int selected() const { return selected_; }
    /// Whether the player's track is one of these.
    bool isLoaded(const QString& file) const;

    /// Loads what the host names, once its source is open; the episode is 0 where there are none.
    Task<> loadExternalSubtitles(int episode);
    /// Each episode has its own, and keeps them while another one plays.
    void changeEpisode(int index);
    /// The old one stays when the new one cannot be loaded.
    Task<> select(int index);
    /// One of the media's own tracks, or none, is shown instead.
    void deselect();

    /// What the person has typed so far for an address, and may want to go on with.
    QString draft;

    /// What the person typed. The result is told on screen.
    Q_INVOKABLE void addFromUrl(const QString& address) { addSubtitleFromUrl(address); }
    /// What was picked on a cloud drive: "url", "title", and if need be "fid", "headers", "language".
    Task<> addDriveSubtitle(QVariantMap picked);

signals:
    void changed();

private:
    Task<> addSubtitleFromUrl(QString address);
    Task<bool> addExternalSubtitle(Entry entry);
    void tell(const QString& text);
    Task<bool> load(Entry entry);
    Task<QString> fileFor(Entry entry);

    PlayerPageContext& context_;
    HttpClient& http_;
    Notices& notices_;
    /// Made with the first file.
    std::optional<QTemporaryDir> folder_;
    std::vector<Entry> entries_;
    /// By the episodes that do not play now.
    std::map<int, std::vector<Entry>> ofOtherEpisodes_;
    int episode_ = 0;
    /// The source that all of them belong to.
    QString source_;
    /// The converted files by address.
    QHash<QString, QString> files_;
    int selected_ = -1;
    /// The newest wish wins.
    int run_ = 0;
    int written_ = 0;
};
