#include "app/sources/bilibili/pages/bilibili_search_page.h"

#include "app/core/notices.h"

namespace {

const BilibiliSearchType& typeOf(const QString& id) {
    for (const BilibiliSearchType& type : bilibiliSearchTypes())
        if (id == QLatin1String(type.id))
            return type;
    return bilibiliSearchTypes().front();
}

} // namespace

QStringList BilibiliSearchPage::types() {
    QStringList ids;
    for (const BilibiliSearchType& type : bilibiliSearchTypes())
        ids.append(type.id);
    return ids;
}

QString BilibiliSearchPage::labelOf(const QString& type) { return typeOf(type).label; }

void BilibiliSearchPage::clearResults() {
    latest_.cancel();
    isLoading_ = false;
    problem_.clear();
    results_.clear();
    emit resultsChanged();
    emit changed();
}

void BilibiliSearchPage::selectType(const QString& type) {
    if (type == type_)
        return;
    type_ = type;
    clearResults();
    if (!text_.isEmpty())
        run();
}

void BilibiliSearchPage::search(const QString& text) {
    text_ = text.trimmed();
    if (text_.isEmpty())
        clearResults();
    else
        run();
}

void BilibiliSearchPage::askForKeyword() { app<Notices>().showSnackBar(QStringLiteral("请输入搜索关键词")); }

Task<> BilibiliSearchPage::run() {
    isLoading_ = true;
    problem_.clear();
    emit changed();
    const auto finding = app<BilibiliSearchService>().search(text_, typeOf(type_));
    try {
        const std::vector<BilibiliSearchResult> found = co_await latest_(finding);
        results_.clear();
        for (const BilibiliSearchResult& result : found)
            results_.append(QVariant::fromValue(result));
        if (found.empty())
            problem_ = QStringLiteral("没有找到可解析的资源");
    } catch (const Failure& failure) {
        results_.clear();
        problem_ = QStringLiteral("搜索失败: ") + failure.message();
    }
    isLoading_ = false;
    emit resultsChanged();
    emit changed();
}
