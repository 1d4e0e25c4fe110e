/*
 * Lists the drive's videos page by page, filtered here but sorted by the server. Loaded videos
 * pile up in videos_ in server order; arrange() derives the visible sections from them and emits
 * changed(). A new sort therefore reloads from page one, while a new filter or look only
 * rearranges what is loaded. Both loads go through newest_ and hand their page to add(), which
 * also settles whether more is to come.
 */
#include "app/sources/quark_browser/video_library.h"

#include "app/core/notices.h"
#include "app/sources/quark/quark_drive_client.h"

namespace {

// Each order begins with file_type, so the chosen criterion only sorts within one type. The empty
// string is for a value outside the enum.
const char* sortKey(QuarkVideoLibraryPage::Sort sort) {
    switch (sort) {
    case QuarkVideoLibraryPage::Recent:
        return "file_type:asc,updated_at:desc";
    case QuarkVideoLibraryPage::Name:
        return "file_type:asc,file_name:asc";
    case QuarkVideoLibraryPage::Size:
        return "file_type:asc,size:desc";
    }
    return "";
}

// The filter is used as an index, so the list must keep the order of the enum: Uhd is 3 and gives
// "4K".
QString filterLabel(QuarkVideoLibraryPage::Filter filter) {
    return QStringList{"全部", "在看", "已看完", "4K"}[filter];
}

// Milliseconds since the epoch, from updated_at, or from l_updated_at where that is null.
QDateTime timeOf(const QuarkEntry& video) {
    const Json& updated = valueAt(video.record(), "updated_at");
    return QDateTime::fromMSecsSinceEpoch(updated.is_null() ? intAt(video.record(), "l_updated_at")
                                                            : intAt(video.record(), "updated_at"));
}

// The checks run from the newest span to the oldest, and the first match wins. Weeks begin on
// Monday: on Wednesday the 10th, dayOfWeek() is 3, so the week starts two days back, on the 8th.
// Early in a month the week can reach into the previous one, and such days still count as this
// week. A day in the future counts as today.
QString ageOf(const QDate& day, const QDate& today) {
    if (day >= today)
        return QStringLiteral("今天");
    if (day >= today.addDays(1 - today.dayOfWeek()))
        return QStringLiteral("本周");
    return day >= QDate(today.year(), today.month(), 1) ? QStringLiteral("本月") : QStringLiteral("更早");
}

} // namespace

std::vector<DriveRows::Section> videosByAge(const std::vector<QuarkEntry>& videos, const QDate& today) {
    std::vector<DriveRows::Section> sections;
    // These titles must match the texts of ageOf() exactly, because the result of the search below
    // is used without a check. Ages without videos stay in the result as empty sections.
    for (const char* age : {"今天", "本周", "本月", "更早"})
        sections.push_back({QString::fromUtf8(age)});
    for (const QuarkEntry& video : videos)
        std::ranges::find(sections, ageOf(timeOf(video).date(), today), &DriveRows::Section::title)
            ->entries.push_back(video);
    return sections;
}

bool QuarkVideoLibraryPage::fits(const QuarkEntry& video) const {
    switch (filter_) {
    case All:
        return true;
    case Watching:
        return isQuarkEntryInProgress(video.record());
    case Watched:
        return video.isWatched();
    case Uhd:
        return quarkResolutionLabel(video.record()) == QLatin1String("4K");
    }
    return true;
}

// Rebuilds all rows from videos_ without a request, so it must run after every change to the
// videos, the filter or the look.
void QuarkVideoLibraryPage::arrange() {
    std::vector<QuarkEntry> shown;
    std::ranges::copy_if(videos_, std::back_inserter(shown),
                         [this](const QuarkEntry& video) { return fits(video); });
    // Counted before shown may be moved away below.
    shownCount_ = int(shown.size());
    std::vector<DriveRows::Section> sections;
    if (sort_ == Recent)
        sections = videosByAge(shown, app<Clock>().now().date());
    else
        sections.push_back(
            {sort_ == Name ? QStringLiteral("名称") : QStringLiteral("体积"), std::move(shown)});
    for (DriveRows::Section& section : sections)
        section.look = isWall_ ? DriveRows::VideoPoster : DriveRows::Row;
    rows_.show(std::move(sections));
    emit changed();
}

void QuarkVideoLibraryPage::opened() {
    connect(&app<QuarkDriveClient>(), &QuarkDriveClient::accountChanged, this, [this] { loadFirst(); });
    loadFirst();
}

void QuarkVideoLibraryPage::setSort(Sort sort) {
    if (sort == sort_)
        return;
    sort_ = sort;
    // The rows of the old order stay until the new first page arrives.
    emit restarted();
    loadFirst();
}

void QuarkVideoLibraryPage::setFilter(Filter filter) {
    if (filter == filter_)
        return;
    filter_ = filter;
    // The count belonged to the old filter; without the reset, the new one could start out paused.
    uselessPages_ = 0;
    arrange();
    emit restarted();
}

void QuarkVideoLibraryPage::setWall(bool isWall) {
    if (isWall == isWall_)
        return;
    isWall_ = isWall;
    arrange();
}

int QuarkVideoLibraryPage::add(const QuarkSearchResult& page) {
    int useful = 0;
    for (const Json& item : page.items) {
        // An item stays if it is of the category video or is flagged as a file; only those that
        // are neither are dropped.
        if (textAt(item, "obj_category") != QLatin1String("video") && !flagAt(item, "file"))
            continue;
        const QuarkEntry video(item);
        useful += fits(video) ? 1 : 0;
        videos_.push_back(video);
    }
    // Dropped items still count in the server's total, so videos_ may never reach it. An empty
    // page ends the list instead: with 118 videos kept of 120, total_ becomes 118 and hasMore()
    // turns false.
    total_ = page.items.empty() ? qint64(videos_.size()) : page.total;
    return useful;
}

Task<> QuarkVideoLibraryPage::loadFirst() {
    isLoading_ = true;
    // A next page may still be under way; this load replaces the whole list, so its mark goes too.
    isLoadingMore_ = false;
    problem_.clear();
    emit changed();
    try {
        const QuarkSearchResult page =
            co_await newest_(app<QuarkDriveClient>().videoLibraryPage(1, sortKey(sort_)));
        // Cleared only once the new page is here, so a failed reload keeps the old videos.
        videos_.clear();
        add(page);
        pagesLoaded_ = 1;
        uselessPages_ = 0;
        isLoading_ = false;
        arrange();
    } catch (const Failure& failure) {
        isLoading_ = false;
        problem_ = QStringLiteral("加载失败：") + failure.message();
        emit changed();
    }
}

// With a filter, four pages in a row without a match stop the automatic loading, which could
// otherwise run through the whole drive for an empty view.
bool QuarkVideoLibraryPage::hasPaused() const {
    constexpr int mostUseless = 4;
    return filter_ != All && uselessPages_ >= mostUseless && hasMore();
}

// A failed first page blocks this through problem_ until loadFirst() clears it. A failed next page
// does not set problem_, so the next call asks for the same page again.
void QuarkVideoLibraryPage::loadMore() {
    if (!isLoading_ && !isLoadingMore_ && problem_.isEmpty() && hasMore() && !hasPaused())
        loadNext();
}

// Starting the count anew allows up to four more fruitless pages before the next pause.
void QuarkVideoLibraryPage::lookFurther() {
    uselessPages_ = 0;
    loadMore();
}

Task<> QuarkVideoLibraryPage::loadNext() {
    isLoadingMore_ = true;
    emit changed();
    try {
        const QuarkSearchResult page =
            co_await newest_(app<QuarkDriveClient>().videoLibraryPage(pagesLoaded_ + 1, sortKey(sort_)));
        // Raised only after success, so that a failure skips no page.
        ++pagesLoaded_;
        uselessPages_ = add(page) > 0 ? 0 : uselessPages_ + 1;
        isLoadingMore_ = false;
        arrange();
    } catch (const Failure& failure) {
        isLoadingMore_ = false;
        app<Notices>().showSnackBar(QStringLiteral("加载更多失败：") + failure.message());
        emit changed();
    }
}

QString QuarkVideoLibraryPage::emptyText() const {
    if (isLoading_ || shownCount_ > 0 || hasMore())
        return {};
    return filter_ == All ? QStringLiteral("网盘里还没有视频")
                          : QStringLiteral("没有%1的视频").arg(filterLabel(filter_));
}

QString QuarkVideoLibraryPage::footer() const {
    // Asked before hasMore(), since a paused list has more as well and would otherwise get no
    // footer. The numbers are videos looked through, not videos that fit.
    if (hasPaused())
        return QStringLiteral("已翻过 %1 / %2 个视频").arg(videos_.size()).arg(total_);
    if (hasMore() || shownCount_ == 0)
        return {};
    return filter_ == All ? QStringLiteral("共 %1 个视频").arg(total_)
                          : QStringLiteral("共 %1 个").arg(shownCount_);
}

void QuarkVideoLibraryPage::play(const QuarkEntry& video) {
    if (!video.fid().isEmpty())
        app<Navigator>().show("QuarkVideoPage",
                              {{"fid", video.fid()}, {"folderId", textAt(video.record(), "pdir_fid")}});
}

// Takes the video by value: the coroutine outlives the call, and a reference could dangle once the
// sheet is awaited.
Task<> QuarkVideoLibraryPage::chooseAction(QuarkEntry video) {
    const QVariantMap arguments{{"name", video.name()}};
    const QVariant answer = co_await app<Navigator>().open("QuarkVideoActionsSheet", arguments);
    if (answer == QStringLiteral("play"))
        play(video);
    else if (answer == QStringLiteral("folder"))
        co_await openFolderOf(video);
}

Task<> QuarkVideoLibraryPage::openFolderOf(QuarkEntry video) {
    const QString folder = textAt(video.record(), "pdir_fid");
    if (folder.isEmpty())
        co_return;
    QString name = QStringLiteral("夸克云盘");
    // Folder "0" keeps the fixed title and needs no request for its name.
    if (folder != QLatin1String("0")) {
        try {
            const Json info = co_await app<QuarkDriveClient>().fileInfo(folder);
            name = quarkFileName(info);
        } catch (const Failure&) {
            // The folder opens without its name, too.
        }
    }
    app<Navigator>().show("QuarkDrivePage", {{"folderId", folder}, {"title", name}});
}
