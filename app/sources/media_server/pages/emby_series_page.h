#pragma once

#include "media_screen.h"

/// The episodes of one season. Owned by its view.
class EmbySeriesPage : public MediaScreen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString seriesId MEMBER seriesId_)
    Q_PROPERTY(QString seasonId MEMBER seasonId_)
    Q_PROPERTY(QString title MEMBER title_)
    Q_PROPERTY(QVariantMap seriesItem MEMBER seriesItem_)
    Q_PROPERTY(bool canCreateRoom READ canCreateRoom CONSTANT)
    Q_PROPERTY(bool isLoading READ isLoading NOTIFY changed)
    Q_PROPERTY(QString problem READ problem NOTIFY changed)
    Q_PROPERTY(QString backdrop READ backdrop CONSTANT)
    /// Maps: "id", "label", "name", "picture", "runTime" and "progress".
    Q_PROPERTY(QVariantList episodes READ episodes NOTIFY episodesChanged)
    /// The one that was opened last.
    Q_PROPERTY(QString currentEpisodeId READ currentEpisodeId NOTIFY changed)

public:
    void opened() override;

    bool isLoading() const { return isLoading_; }
    const QString& problem() const { return problem_; }
    QString backdrop() const;
    QVariantList episodes() const;
    const QString& currentEpisodeId() const { return currentEpisodeId_; }

    Q_INVOKABLE void playEpisode(int index);
    Q_INVOKABLE void reload() { loadEpisodes(); }
    Q_INVOKABLE void openRoom() { createRoom(); }

signals:
    void episodesChanged();

private:
    Task<> loadEpisodes();
    Task<> createRoom();
    /// Of a long season only some; none when the person has thought better of it.
    Task<QList<int>> chooseEpisodes();

    QString seriesId_;
    QString seasonId_;
    QString title_;
    QVariantMap seriesItem_;
    Json episodes_ = Json::array();
    QString currentEpisodeId_;
    QString problem_;
    bool isLoading_ = true;
};
