#pragma once

#include "platform/text/json.h"

/// A long review stands in the feed as a few plain lines.
bool needsPreview(const QString& markdown);
QString stripMarkdownForPreview(QString markdown);

/// As much of the text as views show, cut at its first 50 pictures, which MarkdownTextView would only link
/// to: each part has "text" or "picture".
QVariantList partsOfReview(QString markdown);

/// What is being written, and where the caret stands or what is selected.
struct EditedReview {
    QString text;
    /// -1 before the field ever had the caret.
    int anchor = -1;
    int caret = -1;

    bool operator==(const EditedReview&) const = default;
};

/// With the marker on both sides of what is selected; the caret between them when nothing is.
EditedReview wrapSelection(EditedReview edited, const QString& marker);
/// With the prefix at the start of the caret's line.
EditedReview insertLinePrefix(EditedReview edited, const QString& prefix);
