#pragma once

#include "app/core/screen.h"
#include "app/social/reviews/review.h"

/// What one can do with a review where it stands in a list. Owned by its view.
class ReviewCard : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(Review* review MEMBER review_ NOTIFY changed)

public:
    Q_INVOKABLE void openComments();
    Q_INVOKABLE void openAuthor();
    Q_INVOKABLE void edit() { editReview(); }
    Q_INVOKABLE void remove() { deleteReview(); }

signals:
    void changed();

private:
    Task<> editReview();
    Task<> deleteReview();

    Review* review_ = nullptr;
};
