#include "app/sources/cms/pages/cms_source_page.h"

#include "app/core/notices.h"
#include "app/sources/cms/cms_source_client.h"

namespace {

const QString selectedKey = QStringLiteral("selected_source_index");
/// Stands before the source's own categories.
constexpr qint64 newest = -1;
const QString newestName = QStringLiteral("最近更新");

} // namespace

void CmsSourcePage::opened() {
    categories_.push_back(category(newest, newestName));
    selectedSource_ = int(app<Preferences>().integer(selectedKey).value_or(0));
    connect(&app<SearchSourceStore>(), &SearchSourceStore::changed, this, &CmsSourcePage::readSources);
    readSources();
}

void CmsSourcePage::readSources() {
    const SearchSource* before = selectedSource();
    const int id = before ? before->id : 0;
    const QString address = before ? before->url() : QString();
    sources_.clear();
    for (const SearchSource& source : app<SearchSourceStore>().sources())
        if (source.isEnabled() && !source.url().isEmpty())
            sources_.push_back(source);
    const auto same = std::ranges::find(sources_, id, &SearchSource::id);
    if (same != sources_.end())
        selectedSource_ = int(same - sources_.begin());
    else if (selectedSource_ < 0 || selectedSource_ >= int(sources_.size()))
        selectedSource_ = 0;
    app<Preferences>().set(selectedKey, selectedSource_);
    if (same != sources_.end() && same->url() == address)
        emit changed();
    else
        loadSource(false);
}

const SearchSource* CmsSourcePage::selectedSource() const {
    return selectedSource_ >= 0 && selectedSource_ < int(sources_.size()) ? &sources_[size_t(selectedSource_)]
                                                                          : nullptr;
}

QString CmsSourcePage::sourceName() const {
    const SearchSource* source = selectedSource();
    return source ? source->name() : QString();
}

QStringList CmsSourcePage::categories() const {
    QStringList names;
    for (const Category& category : categories_)
        names.append(category.name);
    return names;
}

void CmsSourcePage::selectSource(int index) {
    if (index == selectedSource_ || index < 0 || index >= int(sources_.size()))
        return;
    selectedSource_ = index;
    app<Preferences>().set(selectedKey, index);
    loadSource(false);
}

Task<bool> CmsSourcePage::loadSource(bool force) {
    const SearchSource* source = selectedSource();
    const bool keepsContent = force && state_ == Ready;
    isForced_ = force;
    isRefreshing_ = keepsContent;
    problem_.clear();
    if (!source)
        state_ = WithoutSource;
    else if (!keepsContent)
        state_ = Loading;
    emit changed();
    if (!source) {
        latest_.cancel();
        co_return false;
    }
    try {
        Task<CmsReply> asking = latest_(app<CmsSourceClient>().fetchInfo(source->url(), force));
        const CmsReply reply = co_await asking;
        isRefreshing_ = false;
        state_ = Ready;
        takeCategories(reply.classes, keepsContent);
        co_return true;
    } catch (const Failure& failure) {
        problem_ = failure.message();
    }
    isRefreshing_ = false;
    if (keepsContent)
        app<Notices>().showErrorToast(problem_);
    else
        state_ = Failed;
    emit changed();
    co_return false;
}

void CmsSourcePage::takeCategories(const std::vector<CmsCategory>& classes, bool isSameSource) {
    std::vector<Category> fresh;
    fresh.push_back(category(newest, newestName));
    for (const CmsCategory& one : classes)
        fresh.push_back(category(one.typeId, one.typeName));
    Category& before = categories_[size_t(selectedCategory_)];
    const auto same = std::ranges::find(fresh, before.name, &Category::name);
    if (isSameSource && same != fresh.end() && same->typeId == before.typeId) {
        std::swap(same->videos, before.videos);
        same->videos->refresh();
    }
    selectedCategory_ = same == fresh.end() ? 0 : int(same - fresh.begin());
    const QStringList oldNames = categories();
    std::swap(categories_, fresh);
    if (categories() != oldNames)
        emit categoriesChanged();
    // The old lists go when the view has the new one.
    emit changed();
}

CmsSourcePage::Category CmsSourcePage::category(qint64 typeId, const QString& name) {
    const QString address = selectedSource() ? selectedSource()->url() : QString();
    auto videos = std::make_unique<Videos>(
        [this, address, typeId](int page) { return loadCategory(address, typeId, page); },
        [](const CmsVideo& video) { return video.key(); }, this);
    return {typeId, name.trimmed().isEmpty() ? QStringLiteral("未命名") : name.trimmed(), std::move(videos)};
}

void CmsSourcePage::selectCategory(int index) {
    if (index == selectedCategory_ || index < 0 || index >= int(categories_.size()))
        return;
    selectedCategory_ = index;
    emit changed();
}

Task<CmsSourcePage::Videos::Page> CmsSourcePage::loadCategory(QString address, qint64 typeId, int page) {
    const std::optional<qint64> category = typeId == newest ? std::nullopt : std::optional(typeId);
    CmsReply reply = co_await app<CmsSourceClient>().fetchList(address, category, page, isForced_);
    // Some sources do not count their pages.
    const bool hasMore =
        reply.pageCount < 1 ? reply.list.size() >= CmsSourceClient::pageSize : reply.page < reply.pageCount;
    Videos::Page videos{std::move(reply.list), !hasMore};
    co_return videos;
}

void CmsSourcePage::openVideo(int row) {
    const QVariantMap video = categories_[size_t(selectedCategory_)].videos->at(row).record();
    app<Navigator>().show(QStringLiteral("VideoDetailPage"), {{"video", video}});
}

void CmsSourcePage::searchFor(const QString& text) {
    suggestions_.dismiss();
    app<Navigator>().show(QStringLiteral("MultiSourceSearchPage"), {{"initialKeyword", text.trimmed()}});
}

Task<QStringList> CmsSourcePage::suggestCategories(QString text) {
    constexpr int most = 10;
    co_return categories().filter(text).mid(0, most);
}

Task<> CmsSourcePage::pickSource() {
    QStringList names;
    for (const SearchSource& source : sources_)
        names.append(source.name());
    const QVariantMap arguments{{"names", names}, {"selected", selectedSource_}};
    const QVariant answer = co_await app<Navigator>().open(QStringLiteral("CmsSourcePickerSheet"), arguments);
    if (answer.typeId() == QMetaType::QString)
        onMenuAction(answer.toString());
    else if (answer.isValid())
        selectSource(answer.toInt());
}

void CmsSourcePage::onMenuAction(const QString& action) {
    if (action == "manage")
        app<Navigator>().show(QStringLiteral("SubscriptionSourcesPage"));
    else if (action == "refresh")
        refreshByHand();
    else if (action == "cache_info")
        showCacheInfo();
    else if (action == "clear_cache")
        clearCache();
}

Task<> CmsSourcePage::refreshByHand() {
    const bool isLoaded = co_await loadSource(true);
    if (!isLoaded)
        co_return;
    while (videos()->isLoading())
        co_await nextSignal(videos(), &PagedListModel::stateChanged);
    if (videos()->errorText().isEmpty())
        app<Notices>().showSnackBar(QStringLiteral("已强制刷新数据"));
}

Task<> CmsSourcePage::showCacheInfo() {
    const qint64 bytes = co_await app<CmsSourceClient>().cacheSize();
    Notices::Question news{
        .title = QStringLiteral("缓存信息"),
        .message = QStringLiteral("缓存大小: %1\n缓存有效期: 24小时").arg(formatResourceCacheSize(bytes)),
        .confirmLabel = QStringLiteral("确定")};
    co_await app<Notices>().inform(std::move(news));
}

Task<> CmsSourcePage::clearCache() {
    auto& notices = app<Notices>();
    Notices::Question question{.title = QStringLiteral("清除缓存"),
                               .message =
                                   QStringLiteral("确定要清除所有缓存数据吗？这将删除所有已缓存的资源信息。"),
                               .confirmLabel = QStringLiteral("确定")};
    const bool isMeant = co_await notices.confirm(std::move(question));
    if (!isMeant)
        co_return;
    try {
        co_await app<CmsSourceClient>().clearAllCache();
        notices.showSnackBar(QStringLiteral("缓存已清除"));
    } catch (const Failure& failure) {
        notices.showErrorToast(QStringLiteral("清除缓存失败: ") + failure.message());
    }
}
