#pragma once

#include "app/core/auth_session.h"
#include "app/social/review_visibility.h"

/// What somebody has written about a film. There is one object for each review, so what happens to it shows
/// wherever it stands: in the feed, on a profile, above its comments. Reviews keeps them.
class Review : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Kept by Reviews")
    Q_PROPERTY(QString key READ key CONSTANT)
    Q_PROPERTY(QString title READ title NOTIFY changed)
    Q_PROPERTY(QString content READ content NOTIFY changed)
    /// The content as a few plain lines; empty for one that is short enough to stand whole.
    Q_PROPERTY(QString preview READ preview NOTIFY changed)
    /// The beginning of the content without its marks and pictures.
    Q_PROPERTY(QString plainText READ plainText NOTIFY changed)
    /// See partsOfReview.
    Q_PROPERTY(QVariantList parts READ parts NOTIFY changed)
    Q_PROPERTY(QString createdAt READ createdAt NOTIFY changed)
    /// 0 when nobody is named.
    Q_PROPERTY(double authorId READ authorId NOTIFY changed)
    Q_PROPERTY(QString authorName READ authorName NOTIFY changed)
    Q_PROPERTY(QString authorAvatar READ authorAvatar NOTIFY changed)
    Q_PROPERTY(bool isMine READ isMine NOTIFY changed)
    /// "pending", "rejected" or "approved".
    Q_PROPERTY(QString status READ status NOTIFY changed)
    /// "private", "friends" or "public".
    Q_PROPERTY(QString visibility READ visibilityName NOTIFY changed)
    Q_PROPERTY(bool isLiked READ isLiked NOTIFY changed)
    Q_PROPERTY(int likeCount READ likeCount NOTIFY changed)
    Q_PROPERTY(int commentCount READ commentCount NOTIFY changed)

public:
    Review(const AuthSession& session, Json record);

    const Json& record() const { return record_; }
    /// Takes the members of a newer record, or of what somebody has changed in it.
    void update(const Json& changes);

    qint64 id() const { return intAt(record_, "id"); }
    QString key() const { return QString::number(id()); }
    QString title() const { return textAt(record_, "title"); }
    QString content() const { return textAt(record_, "content"); }
    QString preview() const;
    QString plainText() const;
    QVariantList parts() const;
    QString createdAt() const { return textAt(record_, "created_at"); }
    qint64 authorId() const { return intAt(author(), "id"); }
    QString authorName() const { return textAt(author(), "username", QStringLiteral("未知用户")); }
    QString authorAvatar() const { return textAt(author(), "avatar_url"); }
    bool isMine() const { return authorId() != 0 && authorId() == session_.userId(); }
    QString status() const { return textAt(record_, "status", QStringLiteral("pending")); }
    ReviewVisibility visibility() const { return readReviewVisibility(record_); }
    QString visibilityName() const;
    bool isLiked() const { return valueAt(record_, "liked_by_me") == Json(true); }
    int likeCount() const { return int(intAt(record_, "like_count")); }
    int commentCount() const { return int(intAt(record_, "comment_count")); }

signals:
    void changed();

private:
    const Json& author() const { return valueAt(record_, "user"); }

    const AuthSession& session_;
    Json record_;
};
