#pragma once

#include "media_screen.h"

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
    /// Newest first.
    Q_PROPERTY(QStringList recentSearches READ recentSearches NOTIFY changed)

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
    QStringList recentSearches() const;

    /// An empty text goes back to where the page began.
    Q_INVOKABLE void searchFor(const QString& text) { search(text); }
    Q_INVOKABLE void clearRecentSearches();
    Task<> search(QString text);

signals:
    void recommendationsChanged();

private:
    Task<> loadRecommendations();
    /// Each user of the client has searches of their own.
    QString recentKey() const;
    void saveRecentSearch(const QString& text);
    void showResults(const Json& items);
    void returned() override;

    LatestRun latest_;
    QVariantList films_;
    QVariantList groupedResults_;
    QVariantList recommendations_;
    QString problem_;
    bool isSearching_ = false;
    bool hasSearched_ = false;
    bool areRecommendationsLoading_ = false;
};
