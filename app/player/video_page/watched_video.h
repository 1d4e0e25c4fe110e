#pragma once

#include "app/core/screen.h"
#include "platform/clock/clock.h"

class PlaybackProgressStore;

/// What the library keeps of the video that a page shows: that it was watched, whether it is a favourite, and
/// where the person stopped. A member of the page's class:
///
///     Q_PROPERTY(WatchedVideo* watched READ watched CONSTANT)
///     WatchedVideo watched_{*this};
///
/// A PlayerAbovePage that is given it notes the places by itself.
class WatchedVideo : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the page of the video")
    Q_PROPERTY(bool isFavorite READ isFavorite NOTIFY changed)
    /// The page has said which video it is, so that a player may begin.
    Q_PROPERTY(bool isOpen READ isOpen NOTIFY changed)
    /// In milliseconds: the place as it was at the opening. What is noted since does not change it.
    Q_PROPERTY(double startPosition READ startPosition NOTIFY changed)

public:
    explicit WatchedVideo(const Screen& page)
        : page_(page) {}
    ~WatchedVideo() override;

    /// The record that favourites and history get ("title", "videoUrl", "sourceType"; their cards also show
    /// "imageUrl" and "subtitle", and what else it holds comes back when it is opened), which enters the
    /// history; once more when the page has learnt more of the video. The place lies under `placeKey`, where
    /// it is not the "videoUrl". Nothing is kept of a video that has neither.
    void open(Json record, const QString& placeKey = {});
    /// Keeps only the place, of a video that favourites and history could not open again.
    void openUnlisted(const QString& title, const QString& placeKey);
    bool isOpen() const { return start_.has_value(); }
    double startPosition() const { return double(start_.value_or(0ms).count()); }
    /// Null when nothing was saved; see PlaybackProgressStore. With the addresses of its episodes it is also
    /// the place where another page left one of them: a download, or the page that it was made on.
    Json savedPlace(const QStringList& addresses = {}) const;
    milliseconds savedPosition(const QStringList& addresses = {}) const;

    bool isFavorite() const;
    /// True when it is a favourite now; fails when that cannot be kept.
    Task<bool> toggleFavorite();
    /// The same for a button: the person hears how it went.
    Q_INVOKABLE void favor() { toggleWithToast(); }

    /// In milliseconds, as players report them; a duration of 0 is not known yet. What was watched to its end
    /// begins anew the next time.
    Q_INVOKABLE void notePosition(double position, double duration);
    /// Which episode the places belong to from now on, and where it begins; the first one counts as watched
    /// once it has played.
    void noteEpisode(const QString& name, const QString& address = {}, milliseconds start = 0ms);
    /// The one that was noted last; 0 once the film is over, none before it has played.
    std::optional<milliseconds> place() const { return place_; }
    /// Done by itself now and then, and at the end.
    Q_INVOKABLE void savePlace();

signals:
    void changed();

private:
    void follow(const QString& title, const QString& placeKey);
    Task<> toggleWithToast();

    const Screen& page_;
    /// Still needed when the engine that the page came from is on its way out.
    QPointer<PlaybackProgressStore> places_;
    std::unique_ptr<Timer> nextSave_;
    Json record_;
    QString title_;
    QString placeKey_;
    QString episode_;
    QString address_;
    std::optional<milliseconds> start_;
    std::optional<milliseconds> place_;
};
