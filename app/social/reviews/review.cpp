/*
 * Holds one review as its JSON record and derives what is shown from it on request, so update()
 * has nothing else to keep in step.
 */
#include "app/social/reviews/review.h"

#include "app/social/reviews/review_text.h"

Review::Review(const AuthSession& session, Json record)
    : session_(session)
    , record_(std::move(record)) {
    // isMine also depends on the session's user, so it can change while the record stays the same.
    connect(&session, &AuthSession::changed, this, &Review::changed);
}

void Review::update(const Json& changes) {
    Json record = record_;
    // Merged into a copy, so that changes without effect can be told and emit nothing.
    record.update(changes);
    if (record == record_)
        return;
    record_ = std::move(record);
    emit changed();
}

QString Review::preview() const { return needsPreview(content()) ? plainText() : QString(); }

QString Review::plainText() const { return stripMarkdownForPreview(content()); }

QVariantList Review::parts() const { return partsOfReview(content()); }

QString Review::visibilityName() const {
    switch (visibility()) {
    case ReviewVisibility::Private:
        return QStringLiteral("private");
    case ReviewVisibility::Friends:
        return QStringLiteral("friends");
    case ReviewVisibility::Public:
        break;
    }
    return QStringLiteral("public");
}
