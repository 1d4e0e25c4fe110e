#pragma once

#include "app/core/screen.h"
#include "app/social/reviews/review.h"
#include "app/social/reviews/review_text.h"
#include "app/ui/text/markdown_layout.h"

#include <QSet>

/// Writes a review, or changes one. Owned by its view, which closes with what was sent.
class ReviewComposerPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// The one to change; null for a new one.
    Q_PROPERTY(Review* review MEMBER review_)
    Q_PROPERTY(QString title MEMBER title_ NOTIFY changed)
    Q_PROPERTY(QString content MEMBER content_ NOTIFY changed)
    /// "private", "friends" or "public".
    Q_PROPERTY(QString visibility MEMBER visibility_ NOTIFY changed)
    Q_PROPERTY(QVariantList parts READ parts NOTIFY changed)
    /// Views show no more of it, and the service takes no more.
    Q_PROPERTY(int longestContent MEMBER longestContent CONSTANT)
    Q_PROPERTY(int longestTitle MEMBER longestTitle CONSTANT)
    Q_PROPERTY(bool canPublish READ canPublish NOTIFY changed)
    Q_PROPERTY(bool isPublishing READ isPublishing NOTIFY changed)
    Q_PROPERTY(bool isUploadingImage READ isUploadingImage NOTIFY changed)

public:
    static constexpr int longestContent = MarkdownLayout::mostCharacters;
    static constexpr int longestTitle = 200;

    QVariantList parts() const { return partsOfReview(content_); }
    bool canPublish() const;
    bool isPublishing() const { return isPublishing_; }
    bool isUploadingImage() const { return isUploadingImage_; }

    /// Work on the text that the field holds; `edited` says what became of it.
    Q_INVOKABLE void wrapSelection(const QString& marker, int anchor, int caret);
    Q_INVOKABLE void insertLinePrefix(const QString& prefix, int anchor, int caret);
    Q_INVOKABLE void insertImage() { uploadImage(); }
    Q_INVOKABLE void chooseVisibility() { askForVisibility(); }
    Q_INVOKABLE void publish() { send(); }
    /// Asks when something would be lost.
    Q_INVOKABLE void leave() { confirmLeaving(); }

signals:
    void changed();
    void edited(const QString& text, int caret);
    /// A picture is there for the place where the caret is by now.
    void imageUploaded(const QString& markdown);
    void closeRequested(const QVariant& answer);

private:
    void opened() override;
    Task<> uploadImage();
    Task<> askForVisibility();
    Task<> send();
    Task<> sendDraft(Json draft);
    /// An earlier attempt got no answer. Where its review has arrived all the same, that is the one to
    /// change.
    Task<> findUnanswered();
    Task<> confirmLeaving();
    Json draft() const;

    Review* review_ = nullptr;
    QString title_;
    QString content_;
    QString visibility_;
    /// What stood there when the page was opened.
    Json before_;
    /// What was sent without an answer, and the person's reviews before that.
    Json unanswered_;
    QSet<qint64> known_;
    bool isKnown_ = false;
    bool isPublishing_ = false;
    bool isUploadingImage_ = false;
};
