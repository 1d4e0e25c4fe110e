/*
 * Keeps the count of installed rules fresh and hands a word to found_, whose failure becomes a
 * snack bar while the word stays in view.
 */
#include "app/sources/video_search/anime_tab_page.h"

#include "app/core/notices.h"

void AnimeTabPage::opened() {
    connect(&app<PluginManager>(), &PluginManager::changed, this, &AnimeTabPage::changed);
    loadPlugins();
}

Task<> AnimeTabPage::loadPlugins() {
    isLoading_ = true;
    emit changed();
    co_await app<PluginManager>().ensureLoaded();
    isLoading_ = false;
    emit changed();
}

int AnimeTabPage::pluginCount() const { return int(app<PluginManager>().plugins().size()); }

Task<> AnimeTabPage::searchFor(QString keyword) {
    if (keyword.isEmpty())
        co_return;
    // Set before the wait, so the page shows the new word while the search still runs.
    keyword_ = keyword;
    emit changed();
    try {
        co_await found_.search(keyword);
    } catch (const Failure& failure) {
        app<Notices>().showSnackBar(QStringLiteral("搜索失败: ") + failure.message());
    }
}

void AnimeTabPage::chooseAnotherWord() {
    keyword_.clear();
    found_.clear();
    emit changed();
}
