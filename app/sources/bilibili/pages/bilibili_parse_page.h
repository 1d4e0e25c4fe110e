#pragma once

#include "app/core/screen.h"
#include "app/sources/bilibili/bilibili_parser.h"
#include "app/sources/bilibili/pages/bilibili_room.h"
#include "platform/async/latest_run.h"

/// Finds out what a link of bilibili holds, plays it and makes a room of it. Owned by its view.
class BilibiliParsePage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString linkText READ linkText WRITE setLinkText NOTIFY changed)
    Q_PROPERTY(bool isParsing READ isParsing NOTIFY changed)
    /// Maps: "id", "label" and "iconName".
    Q_PROPERTY(QVariantList searchTypes READ searchTypes CONSTANT)

    Q_PROPERTY(bool isSignedIn READ isSignedIn NOTIFY accountChanged)
    Q_PROPERTY(QString userName READ userName NOTIFY accountChanged)

    // What was found.
    Q_PROPERTY(bool hasResult READ hasResult NOTIFY filmChanged)
    Q_PROPERTY(bool isBangumi READ isBangumi NOTIFY filmChanged)
    Q_PROPERTY(QString title READ title NOTIFY filmChanged)
    Q_PROPERTY(QString coverUrl READ coverUrl NOTIFY filmChanged)
    /// "作者 · 共 12 集".
    Q_PROPERTY(QString summary READ summary NOTIFY filmChanged)
    /// Maps: "id" and "name".
    Q_PROPERTY(QVariantList qualities READ qualities NOTIFY filmChanged)
    Q_PROPERTY(int quality READ quality NOTIFY filmChanged)
    Q_PROPERTY(QString qualityName READ qualityName NOTIFY filmChanged)
    /// Of a series with several: maps with "id" and "title".
    Q_PROPERTY(QVariantList seasons READ seasons NOTIFY filmChanged)
    Q_PROPERTY(QString currentSeason READ currentSeason NOTIFY filmChanged)
    /// Maps: "name", "duration" and "isLocked".
    Q_PROPERTY(QVariantList parts READ parts NOTIFY filmChanged)
    Q_PROPERTY(int selectedPart READ selectedPart NOTIFY changed)
    Q_PROPERTY(QString playLabel READ playLabel NOTIFY changed)

public:
    const QString& linkText() const { return linkText_; }
    void setLinkText(const QString& text);
    bool isParsing() const { return isParsing_; }
    static QVariantList searchTypes();

    bool isSignedIn() const;
    QString userName() const;

    bool hasResult() const { return film_.has_value(); }
    bool isBangumi() const { return film_ && film_->video.isBangumi(); }
    QString title() const { return film_ ? film_->video.title : QString(); }
    QString coverUrl() const { return film_ ? film_->video.coverUrl : QString(); }
    QString summary() const;
    QVariantList qualities() const;
    int quality() const { return film_ ? film_->quality : 0; }
    QString qualityName() const;
    QVariantList seasons() const;
    QString currentSeason() const { return film_ ? film_->video.seasonId : QString(); }
    QVariantList parts() const;
    int selectedPart() const { return selectedPart_; }
    QString playLabel() const;

    Q_INVOKABLE void parseLink() { parseText(); }
    Q_INVOKABLE void pasteFromClipboard();
    Q_INVOKABLE void openSearch(const QString& type) { searchFor(type); }
    Q_INVOKABLE void leaveResult();
    Q_INVOKABLE void switchQuality(int id) { changeQuality(id); }
    Q_INVOKABLE void switchSeason(const QString& id, const QString& title) { changeSeason(id, title); }
    Q_INVOKABLE void playPart(int index) { play(index); }
    Q_INVOKABLE void createRoom();
    Q_INVOKABLE void login() { signIn(); }
    Q_INVOKABLE void logout() { signOut(); }

signals:
    void changed();
    void filmChanged();
    void accountChanged();

private:
    void opened() override { start(); }
    Task<> start();
    Task<> parseText();
    /// Without a wish it is the best quality. Tells the person of a failure.
    Task<> parse(QString link, std::optional<int> quality);
    /// Gives up after half a minute.
    Task<BilibiliVideoInfo> askWithin(QString link, int quality);
    void show(std::optional<BilibiliFilm> film);
    Task<> searchFor(QString type);
    Task<> changeQuality(int id);
    Task<> changeSeason(QString id, QString title);
    Task<> play(int index);
    /// Finds the part's address where it is not known yet.
    Task<> resolvePart(int index);
    void openPlayer(const BilibiliVideoPart& part);
    Task<> signIn();
    Task<> signOut();

    LatestRun latest_;
    QString linkText_;
    std::optional<BilibiliFilm> film_;
    int selectedPart_ = 0;
    bool isParsing_ = false;
};
