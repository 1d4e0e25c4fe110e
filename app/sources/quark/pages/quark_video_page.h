#pragma once

#include "app/core/screen.h"
#include "app/player/video_page/watched_video.h"
#include "app/sources/quark/pages/quark_film.h"
#include "app/sources/quark/pages/quark_subtitles.h"

/// One film of the person's drive: a player, what is known of the file, its sub-titles, and rooms made of it.
class QuarkVideoPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// Set once, before the page opens.
    Q_PROPERTY(QString fid MEMBER fid_)
    /// Sub-titles that were found beside it, as `QuarkSubtitles` has them.
    Q_PROPERTY(QVariantList found MEMBER found_)
    /// Whoever opened the page has looked for them, and these are all.
    Q_PROPERTY(bool hasLooked MEMBER hasLooked_)
    /// Where it lies, when that is known.
    Q_PROPERTY(QString folderId MEMBER folderId_)
    Q_PROPERTY(QString folderName MEMBER folderName_)
    /// Given by the player of the page, once it is there.
    Q_PROPERTY(RoomPlayerHandle* player READ player WRITE setPlayer NOTIFY playerChanged)

    Q_PROPERTY(WatchedVideo* watched READ watched CONSTANT)
    Q_PROPERTY(QuarkFilm* film READ film NOTIFY opening)
    Q_PROPERTY(QuarkSubtitles* subtitles READ subtitles NOTIFY opening)
    Q_PROPERTY(bool isLoading READ isLoading NOTIFY stateChanged)
    /// Why it does not play; empty while all is well.
    Q_PROPERTY(QString problem READ problem NOTIFY stateChanged)
    Q_PROPERTY(bool isPlayable READ isPlayable NOTIFY stateChanged)
    Q_PROPERTY(QString title READ title NOTIFY changed)
    /// "超清 · 45分07秒 · 1.2 GB".
    Q_PROPERTY(QString factLine READ factLine NOTIFY changed)
    Q_PROPERTY(QString sizeLabel READ sizeLabel NOTIFY changed)
    /// "label" and "value" of each; a "section" stands over those that follow.
    Q_PROPERTY(QVariantList facts READ facts NOTIFY changed)
    /// How much the person has watched, on whatever device; 0 when that is not known.
    Q_PROPERTY(double lastProgress READ lastProgress NOTIFY changed)
    Q_PROPERTY(QString lastPlace READ lastPlace NOTIFY changed)
    /// What the player begins each address with; later choices reach it by themselves.
    Q_PROPERTY(QVariantList playerSubtitles READ playerSubtitles NOTIFY changed)

public:
    RoomPlayerHandle* player() const { return player_; }
    void setPlayer(RoomPlayerHandle* player);

    WatchedVideo* watched() { return &watched_; }
    QuarkFilm* film() const { return film_; }
    QuarkSubtitles* subtitles() const { return subtitles_; }
    bool isLoading() const { return isLoading_; }
    const QString& problem() const { return problem_; }
    bool isPlayable() const { return !isLoading_ && problem_.isEmpty(); }
    QString title() const { return film_ ? film_->info().fileName : QString(); }
    QString factLine() const;
    QString sizeLabel() const;
    QVariantList facts() const;
    double lastProgress() const;
    QString lastPlace() const;
    const QVariantList& playerSubtitles() const { return playerSubtitles_; }

    Q_INVOKABLE void reload() { load(); }
    /// Closes the page when the person thinks better of it.
    Q_INVOKABLE void signInAgain() { signIn(); }
    Q_INVOKABLE void pickDriveSubtitle() { pickSubtitle(); }
    Q_INVOKABLE void notePlayerMessage(const QString& text);
    Q_INVOKABLE void copyFileId();
    Q_INVOKABLE void createRoom() { makeRoom(); }
    Q_INVOKABLE void importRoom() { importIntoRoom(); }

signals:
    void opening();
    void playerChanged();
    /// Apart from what a player changes, which is there only while the page is playable.
    void stateChanged();
    void changed();
    void closeRequested();

private:
    void opened() override;
    void noteFilm();
    milliseconds startingPlace() const;
    Task<> load();
    Task<> prepareSubtitles();
    Task<> signIn();
    Task<> signInSoon();
    Task<> pickSubtitle();
    Task<> makeRoom();
    Task<> importIntoRoom();

    QString contentUrl() const { return QStringLiteral("quark://personal/") + fid_; }
    /// What favourites and history keep of it.
    Json record() const;
    /// What a room has to know to play it and to find a new address when this one has run out.
    Json roomExtras() const;

    QString fid_;
    QVariantList found_;
    bool hasLooked_ = false;
    QString folderId_;
    QString folderName_;
    QPointer<RoomPlayerHandle> player_;
    WatchedVideo watched_{*this};
    QuarkFilm* film_ = nullptr;
    QuarkSubtitles* subtitles_ = nullptr;
    QString playingUrl_;
    QVariantList playerSubtitles_;
    QString problem_;
    bool isLoading_ = true;
    bool isSigningIn_ = false;
};
