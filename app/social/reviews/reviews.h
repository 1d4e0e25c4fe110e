#pragma once

#include "app/core/notices.h"
#include "app/social/reviews/review.h"

/// All reviews that this client has seen, and what one can do to them on the service.
class Reviews : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    APP_WIDE(Reviews)

public:
    Reviews(AuthSession& session, Notices& notices)
        : session_(session)
        , notices_(notices) {}

    /// The object of that review, brought up to date.
    Review* take(const Json& record);

    /// All that the person may see, newest first.
    Task<std::vector<Review*>> loadFeed();
    /// Those of one user. `isFriend` says how the two stand to each other.
    Task<std::vector<Review*>> loadOf(qint64 userId, bool isFriend);

    /// Shows at once, and is taken back when the service refuses.
    Q_INVOKABLE void toggleLike(Review* review) { switchLike(review); }
    Task<> switchLike(Review* review);
    /// Fails with the reason.
    Task<> remove(Review* review);

signals:
    /// The person has changed one, and the service may judge it anew.
    void edited();
    /// It is gone from the service; lists drop it.
    void removed(const QString& key);

private:
    Task<Json> ask(QString path);

    AuthSession& session_;
    Notices& notices_;
    std::map<qint64, std::unique_ptr<Review>> reviews_;
    QSet<qint64> switching_;
};

/// Whoever asks about reviews fails with the service's own words, else with the status.
Failure reviewRequestError(const HttpReply& reply);

void addReviews(AppContext& context);
