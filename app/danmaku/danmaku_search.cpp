/*
 * Leads from a keyword to works, from a work to its episodes, and from an episode's index to
 * video_, which is asked to use it. What was found stays in works_ and episodes_ for the view.
 * find and openOrClose both cancel newest_ before they ask anew and put their request under it, so
 * the two share one slot.
 */
#include "app/danmaku/danmaku_search.h"

namespace {

template <class T> QVariantList asModel(const std::vector<T>& values) {
    QVariantList model;
    for (const T& value : values)
        model.append(QVariant::fromValue(value));
    return model;
}

} // namespace

QVariantList DanmakuSearch::works() const { return asModel(works_); }

QVariantList DanmakuSearch::episodes() const { return asModel(episodes_); }

void DanmakuSearch::setWorks(std::vector<DanmakuWork> works) {
    works_ = std::move(works);
    emit worksChanged();
}

void DanmakuSearch::setEpisodes(std::vector<DanmakuEpisode> episodes) {
    episodes_ = std::move(episodes);
    emit episodesChanged();
}

// The note is empty unless given, so setBusy(true) also clears an earlier message. The signal
// covers openWork_ too, which is why callers change that one first.
void DanmakuSearch::setBusy(bool isBusy, const QString& note) {
    isBusy_ = isBusy;
    note_ = note;
    emit changed();
}

Task<> DanmakuSearch::find(QString keyword) {
    setWorks({});
    openWork_.clear();
    newest_.cancel();
    if (keyword.trimmed().isEmpty() || !video_) {
        setBusy(false);
        co_return;
    }
    setBusy(true);
    const Task<std::vector<DanmakuWork>> searching = newest_(video_->search(keyword.trimmed()));
    try {
        setWorks(co_await searching);
        setBusy(false, works_.empty() ? QStringLiteral("没有找到相关影片") : QString());
    } catch (const Failure& failure) {
        setBusy(false, QStringLiteral("搜索失败: ") + failure.message());
    }
}

// The same id a second time closes the work: after "a", another "a" only empties the list, while
// "b" loads its own episodes.
Task<> DanmakuSearch::openOrClose(QString id) {
    newest_.cancel();
    setEpisodes({});
    if (id == openWork_ || !video_) {
        openWork_.clear();
        setBusy(false);
        co_return;
    }
    openWork_ = id;
    setBusy(true);
    const Task<std::vector<DanmakuEpisode>> loading = newest_(video_->episodes(id));
    try {
        setEpisodes(co_await loading);
        setBusy(false, episodes_.empty() ? QStringLiteral("这部影片没有可选的剧集") : QString());
    } catch (const Failure& failure) {
        // If the id stayed, the next click on this work would close it instead of trying again.
        openWork_.clear();
        setBusy(false, QStringLiteral("加载剧集列表失败: ") + failure.message());
    }
}

Task<> DanmakuSearch::take(int index) {
    if (!video_ || index < 0 || size_t(index) >= episodes_.size())
        co_return;
    setBusy(true);
    const Task<> choosing = video_->choose(episodes_[index]);
    try {
        co_await choosing;
        setBusy(false);
        emit chosen();
    } catch (const Failure& failure) {
        setBusy(false, QStringLiteral("弹幕加载失败: ") + failure.message());
    }
}
