#pragma once

#include "app/core/recent_words.h"
#include "app/sources/netdisk/pages/found_shares.h"
#include "app/sources/video_search/rule_search.h"

/// Looks for one word in all rule sources and among the shares of cloud drives. Owned by its view.
class VideoSearchPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// What was searched for; while it is empty, the page shows the words from before.
    Q_PROPERTY(QString keyword READ keyword NOTIFY changed)
    /// Whether the service offers the two searches.
    Q_PROPERTY(bool hasRules READ hasRules CONSTANT)
    Q_PROPERTY(bool hasShares READ hasShares CONSTANT)
    /// Which results are in view.
    Q_PROPERTY(Tab tab READ tab WRITE showTab NOTIFY changed)
    Q_PROPERTY(RuleSearch* rules READ rules CONSTANT)
    Q_PROPERTY(FoundShares* shares READ shares CONSTANT)
    Q_PROPERTY(RecentWords* recent READ recent CONSTANT)

public:
    enum Tab { Rules, Shares };
    Q_ENUM(Tab)

    const QString& keyword() const { return keyword_; }
    bool hasRules() const { return hasRules_; }
    bool hasShares() const { return hasShares_; }
    Tab tab() const { return tab_; }
    void showTab(Tab tab);
    RuleSearch* rules() { return &rules_; }
    FoundShares* shares() { return &shares_; }
    RecentWords* recent() { return &recent_; }

    /// A blank text ends the search.
    Q_INVOKABLE void search(const QString& text);
    /// The shares in another order, a PanSearchSort.
    Q_INVOKABLE void startSearch(int sort) { shares_.sortBy(sort, keyword_); }

signals:
    void changed();

private:
    void opened() override;
    /// Shows the shares when only they have something to show.
    void autoSwitchToDriveTab();

    QString keyword_;
    bool hasRules_ = true;
    bool hasShares_ = true;
    Tab tab_ = Rules;
    RecentWords recent_{*this, "source_search_history_v1", 15};
    RuleSearch rules_{*this};
    FoundShares shares_{*this,
                        {.pageSize = 20, .sort = 1, .problemOf = [](const Failure& failure, bool isRefusal) {
                             return isRefusal ? QStringLiteral("网盘搜索暂时不可用")
                                              : QStringLiteral("网盘搜索失败：") + failure.message();
                         }}};
};
