#pragma once

#include "app/core/notices.h"
#include "app/player/page/external_subtitles.h"
#include "app/player/page/player_page_context.h"

class HttpClient;

/// The subtitles of a player that are not in its media: those that the host names and those that the person
/// adds. What comes with a host is fetched over the network only; a file of this machine is read when the
/// person names it.
class PlayerSubtitles : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Part of a player")

public:
    using Entry = ExternalSubtitle;

    PlayerSubtitles(PlayerPageContext& context, HttpClient& http, Notices& notices,
                    ExternalSubtitles& ofKnownFilms)
        : context_(context)
        , http_(http)
        , notices_(notices)
        , ofKnownFilms_(ofKnownFilms) {}

    const std::vector<Entry>& entries() const { return film_->entries; }
    /// The entry that is shown; -1 for none.
    int selected() const { return selected_; }
    /// The person reads none, and that stays so in other films.
    bool isOff() const { return isOff_; }
    /// Whether the player's track is one of these.
    bool isLoaded(const QString& file) const;

    /// Once a source is open: what the person has chosen for this film is on again, else all that the host
    /// names is loaded. The episode is 0 where there are none.
    Task<> loadExternalSubtitles(int episode);
    /// The host may have new addresses now for those that could not be loaded.
    void takeNewAddresses();
    /// Each episode has its own, and keeps them while another one plays.
    Task<> changeEpisode(int index);
    /// The old one stays when the new one cannot be loaded.
    Task<> select(int index);
    /// The person wants one of the media's own tracks instead, or none at all.
    void deselect(bool isOff);

    /// What the person has typed so far for an address, and may want to go on with.
    QString draft;

    /// What the person typed. The result is told on screen.
    Q_INVOKABLE void addFromUrl(const QString& address) { addSubtitleFromUrl(address); }
    /// What was picked on a cloud drive: "url", "title", and if need be "fid", "headers", "language".
    Task<> addDriveSubtitle(QVariantMap picked);

signals:
    void changed();

private:
    ExternalSubtitles& store() { return context_.host.filmId.isEmpty() ? ofThisPlayer_ : ofKnownFilms_; }
    void openFilm(int episode);
    void setSelected(int index);
    void choose(int index);
    /// False when the person has chosen nothing yet.
    Task<bool> showChoice();
    Task<> loadHosts();
    Task<> addSubtitleFromUrl(QString address);
    Task<bool> addExternalSubtitle(Entry entry);
    void tell(const QString& text);
    Task<bool> load(Entry entry);
    Task<QString> fileFor(Entry entry);

    PlayerPageContext& context_;
    HttpClient& http_;
    Notices& notices_;
    ExternalSubtitles& ofKnownFilms_;
    ExternalSubtitles ofThisPlayer_;
    FilmSubtitles* film_ = &ofThisPlayer_.films[QString()];
    int selected_ = -1;
    /// Also in the episodes that come, as with the media's own.
    bool isOff_ = false;
    /// The newest wish wins.
    int run_ = 0;
    /// What the host has named, for which episode, and whether one of them could not be loaded.
    QVariantList given_;
    int episode_ = 0;
    bool isOneMissing_ = false;
};
