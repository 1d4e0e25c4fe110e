#pragma once

#include "app/sources/media_server/pages/media_screen.h"
#include "app/ui/lists/paged_list.h"

/// The episodes of one season. Owned by its view.
class EmbySeriesPage : public MediaScreen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString seriesId MEMBER seriesId_)
    Q_PROPERTY(QString seasonId MEMBER seasonId_)
    Q_PROPERTY(QString title MEMBER title_)
    Q_PROPERTY(QVariantMap seriesItem MEMBER seriesItem_)
    Q_PROPERTY(bool canCreateRoom READ canCreateRoom CONSTANT)
    Q_PROPERTY(QString backdrop READ backdrop CONSTANT)
    /// Maps: "id", "label", "name", "picture", "runTime", "progress" and the server's "record".
    Q_PROPERTY(PagedListModel* episodes READ episodes CONSTANT)
    /// The one that was opened last.
    Q_PROPERTY(QString currentEpisodeId READ currentEpisodeId NOTIFY changed)

public:
    void opened() override;

    QString backdrop() const;
    PagedListModel* episodes() { return &episodes_; }
    const QString& currentEpisodeId() const { return currentEpisodeId_; }

    Q_INVOKABLE void playEpisode(int index);
    Q_INVOKABLE void openRoom() { createRoom(); }

private:
    using Episodes = PagedList<QVariantMap>;
    Task<Episodes::Page> loadEpisodes();
    QVariantMap episodeOf(const Json& record, int position) const;
    Task<> createRoom();
    /// Of a long season only some; none when the person has thought better of it.
    Task<QList<int>> chooseEpisodes();

    QString seriesId_;
    QString seasonId_;
    QString title_;
    QVariantMap seriesItem_;
    QString currentEpisodeId_;
    Episodes episodes_{[this](int) { return loadEpisodes(); },
                       [](const QVariantMap& episode) { return episode["id"].toString(); }};
};
