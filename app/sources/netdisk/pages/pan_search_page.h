#pragma once

#include "app/core/recent_words.h"
#include "app/sources/netdisk/pages/found_shares.h"

/// Finds shares of cloud drives by a word. Owned by its view.
class PanSearchPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(FoundShares* found READ found CONSTANT)
    Q_PROPERTY(RecentWords* recent READ recent CONSTANT)

public:
    FoundShares* found() { return &found_; }
    RecentWords* recent() { return &recent_; }

    /// A blank text searches for nothing.
    Q_INVOKABLE void search(const QString& text);
    /// Another order begins anew, with what the field holds.
    Q_INVOKABLE void sortBy(int sort, const QString& text);

private:
    RecentWords recent_{*this, "pan_search_history", 10};
    FoundShares found_{*this, {.problemOf = [](const Failure& failure, bool isRefusal) {
                           return isRefusal ? failure.message()
                                            : QStringLiteral("搜索出错: ") + failure.message();
                       }}};
};
