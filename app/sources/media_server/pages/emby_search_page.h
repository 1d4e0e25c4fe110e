#pragma once

#include "app/core/recent_words.h"
#include "app/sources/media_server/pages/media_screen.h"

/// Finds films and episodes on the media server. Owned by its view.
class EmbySearchPage : public MediaScreen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool isSearching READ isSearching NOTIFY changed)
    /// Results are shown, not what stands there before a search.
    Q_PROPERTY(bool hasSearched READ hasSearched NOTIFY changed)
    Q_PROPERTY(QString problem READ problem NOTIFY changed)
    Q_PROPERTY(bool hasResults READ hasResults NOTIFY changed)
    Q_PROPERTY(QVariantList films READ films NOTIFY changed)
    /// Each series with the episodes that were found. Maps: "title" and "cards".
    Q_PROPERTY(QVariantList groupedResults READ groupedResults NOTIFY changed)
    Q_PROPERTY(QVariantList recommendations READ recommendations NOTIFY recommendationsChanged)
    Q_PROPERTY(bool areRecommendationsLoading READ areRecommendationsLoading NOTIFY recommendationsChanged)
    Q_PROPERTY(RecentWords* recent READ recent CONSTANT)

public:
    void opened() override { loadRecommendations(); }

    bool isSearching() const { return isSearching_; }
    bool hasSearched() const { return hasSearched_; }
    const QString& problem() const { return problem_; }
    bool hasResults() const { return !films_.isEmpty() || !groupedResults_.isEmpty(); }
    const QVariantList& films() const { return films_; }
    const QVariantList& groupedResults() const { return groupedResults_; }
    const QVariantList& recommendations() const { return recommendations_; }
    bool areRecommendationsLoading() const { return areRecommendationsLoading_; }
    RecentWords* recent() { return &recent_; }

    /// An empty text goes back to where the page began.
    Q_INVOKABLE void searchFor(const QString& text) { search(text); }
    Task<> search(QString text);

signals:
    void recommendationsChanged();

private:
    Task<> loadRecommendations();
    void showResults(const Json& items);
    void returned() override;

    RecentWords recent_{*this, "emby_recent_searches", 10};
    LatestRun latest_;
    QVariantList films_;
    QVariantList groupedResults_;
    QVariantList recommendations_;
    QString problem_;
    bool isSearching_ = false;
    bool hasSearched_ = false;
    bool areRecommendationsLoading_ = false;
};
