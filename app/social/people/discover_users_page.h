#pragma once

#include "app/core/screen.h"
#include "app/social/people/user_summary.h"

/// The pattern that the service finds people by. No character of it needs escaping in an address.
bool isValidEmailAddress(const QString& text);

/// State of the page on which one finds people: by their e-mail address, among those found before, or among
/// some that the service names. Owned by its view.
class DiscoverUsersPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool isSearching READ isSearching NOTIFY changed)
    /// Why the last search found nobody.
    Q_PROPERTY(QString errorText READ errorText NOTIFY changed)
    /// Those found before, the last first.
    Q_PROPERTY(QVariantList history READ history NOTIFY historyChanged)
    Q_PROPERTY(QVariantList recommended READ recommended NOTIFY recommendedChanged)
    Q_PROPERTY(bool isRecommending READ isRecommending NOTIFY recommendedChanged)
    /// Why the service named nobody; empty when it could be asked.
    Q_PROPERTY(QString recommendationError READ recommendationError NOTIFY recommendedChanged)

public:
    bool isSearching() const { return isSearching_; }
    const QString& errorText() const { return errorText_; }
    QVariantList history() const;
    const QVariantList& recommended() const { return recommended_; }
    bool isRecommending() const { return isRecommending_; }
    const QString& recommendationError() const { return recommendationError_; }

    Q_INVOKABLE void search(const QString& email) { searchByEmail(email); }
    Task<> searchByEmail(QString email);
    Q_INVOKABLE void openProfile(qint64 userId, const QString& username);
    Q_INVOKABLE void clearHistory() { confirmClearHistory(); }
    Task<> confirmClearHistory();
    Q_INVOKABLE void recommend() { loadRecommended(); }
    Task<> loadRecommended();

signals:
    void changed();
    void historyChanged();
    void recommendedChanged();

protected:
    void opened() override;

private:
    Task<Json> find(QString email);
    QString historyKey() const;
    void addToHistory(const Json& user);

    bool isSearching_ = false;
    QString errorText_;
    QVariantList recommended_;
    bool isRecommending_ = false;
    QString recommendationError_;
};
