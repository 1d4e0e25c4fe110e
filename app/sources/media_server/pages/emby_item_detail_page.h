#pragma once

#include "app/sources/media_server/pages/media_item_page.h"

/// A series with its seasons. Owned by its view.
class EmbyItemDetailPage : public MediaItemPage {
    Q_OBJECT
    QML_ELEMENT
    /// MediaCards; the badge tells how many episodes there are, once that is known.
    Q_PROPERTY(QVariantList seasons READ seasons NOTIFY seasonsChanged)
    Q_PROPERTY(bool areSeasonsLoading READ areSeasonsLoading NOTIFY seasonsChanged)
    Q_PROPERTY(QString seasonsProblem READ seasonsProblem NOTIFY seasonsChanged)

public:
    QVariantList seasons() const;
    bool areSeasonsLoading() const { return areSeasonsLoading_; }
    const QString& seasonsProblem() const { return seasonsProblem_; }

    Q_INVOKABLE void openSeason(int index);
    Q_INVOKABLE void reloadSeasons() { loadSeasons(); }

signals:
    void seasonsChanged();

private:
    /// The page shows before the seasons are there.
    Task<> loadMore() override;
    Task<> loadSeasons();
    Task<> countEpisodes(QString seasonId);

    std::vector<MediaCard> seasons_;
    QString seasonsProblem_;
    bool areSeasonsLoading_ = false;
};
