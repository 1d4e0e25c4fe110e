#pragma once

#include "app/core/screen.h"
#include "app/social/reviews/review.h"
#include "app/ui/lists/paged_list.h"

#include <QSet>

/// What somebody says about a review.
class ReviewComment {
    Q_GADGET
    QML_VALUE_TYPE(reviewComment)
    Q_PROPERTY(QString key MEMBER key CONSTANT)
    Q_PROPERTY(QString author MEMBER author CONSTANT)
    Q_PROPERTY(QString avatar MEMBER avatar CONSTANT)
    Q_PROPERTY(QString content MEMBER content CONSTANT)
    Q_PROPERTY(QString time MEMBER time CONSTANT)
    /// By its author, and by that of the review.
    Q_PROPERTY(bool canDelete MEMBER canDelete CONSTANT)

public:
    QString key, author, avatar, content, time;
    bool isMine = false;
    bool canDelete = false;
};

/// As a person counts: an emoji is one, whatever it is made of.
int characterCount(const QString& text);

/// A review in full, and what people say about it. Owned by its view.
class ReviewCommentsSheet : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(Review* review MEMBER review_)
    Q_PROPERTY(PagedListModel* comments READ comments CONSTANT)
    Q_PROPERTY(QString text READ text WRITE setText NOTIFY changed)
    /// "401 / 500" once there is little room left.
    Q_PROPERTY(QString lengthNote READ lengthNote NOTIFY changed)
    Q_PROPERTY(bool isFull READ isFull NOTIFY changed)
    Q_PROPERTY(bool canSend READ canSend NOTIFY changed)
    Q_PROPERTY(bool isSending READ isSending NOTIFY changed)

public:
    PagedListModel* comments() { return &comments_; }
    const QString& text() const { return text_; }
    /// Cut where it is too long, between two characters.
    void setText(const QString& text);
    QString lengthNote() const;
    bool isFull() const { return characterCount(text_) >= longest; }
    bool canSend() const { return !isSending_ && !text_.trimmed().isEmpty(); }
    bool isSending() const { return isSending_; }

    /// How much of the text before the caret there is no room for.
    Q_INVOKABLE static int excessBefore(const QString& text, int caret);
    /// "2024-03-03 09:05"; empty for a text that is no time.
    Q_INVOKABLE static QString formatTime(const QString& createdAt);

    Q_INVOKABLE void send() { sendComment(); }
    Q_INVOKABLE void remove(const QString& key) { deleteComment(key); }
    Task<> sendComment();
    /// Emits left() unless something is written that the person wants to keep.
    Q_INVOKABLE void leave() { confirmLeaving(); }

signals:
    void changed();
    void sent();
    void left();

private:
    static constexpr int longest = 500;
    using List = PagedList<ReviewComment>;

    Task<List::Page> load();
    Task<> fetch();
    Task<> post(QString text);
    /// True when it was sent before, without an answer, and has arrived all the same.
    bool isThere(const QString& text) const;
    ReviewComment read(const Json& record) const;
    Task<> deleteComment(QString key);
    Task<> confirmLeaving();
    /// The list has changed by one, as the person did it.
    void countedAnew(int difference);

    Review* review_ = nullptr;
    std::vector<ReviewComment> loaded_;
    bool isLoaded_ = false;
    bool asksService_ = true;
    /// A comment of which nobody knows whether it has arrived, and what was there before it.
    struct Unanswered {
        QString text;
        QSet<QString> before;
    };
    std::optional<Unanswered> unanswered_;
    QString text_;
    bool isSending_ = false;
    List comments_{[this](int) { return load(); }, &ReviewComment::key, this};
};
