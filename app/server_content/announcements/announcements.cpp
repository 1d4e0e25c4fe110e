/*
 * Holds the one list of announcements that the views share, sorted newest first, together with the
 * highest id seen, which lives in the preferences. refresh() replaces the list, and the getters
 * cut their parts from it at each read, so changed() is enough to update the views. The app config
 * decides whether the parts are shown and how many headlines there are. It also registers the
 * pages and sheets for announcements.
 */
#include "app/server_content/announcements/announcements.h"

#include "app/server_content/announcements/announcement.h"
#include "platform/text/log.h"

namespace {
constexpr int mostRecent = 3;
constexpr int usualHeadlines = 2;
} // namespace

Announcements::Announcements(AuthSession& session, Navigator& navigator, AppConfigProvider& config,
                             Clock& clock, Preferences& preferences)
    : session_(session)
    , navigator_(navigator)
    , config_(config)
    , clock_(clock)
    , preferences_(preferences) {
    // isShown() and headlines() read the config each time, so a new config changes their results
    // without a refresh.
    connect(&config, &AppConfigProvider::changed, this, &Announcements::changed);
}

bool Announcements::isShown() const {
    // Only an explicit false hides them; any other value leaves them shown.
    return config_.valueAtPath("features.android.announcements_enabled") != Json(false);
}

QVariant Announcements::latestUnseen() const {
    const bool isThere = isShown() && !all_.isEmpty() && all_.first().value<Announcement>().id > seenId();
    return isThere ? all_.first() : QVariant();
}

QVariantList Announcements::recent() const {
    // Leaves out the one that latestUnseen() already shows. Of five, these are the second to
    // fourth while the newest is unseen, and the first to third afterwards.
    return isShown() ? all_.mid(latestUnseen().isValid() ? 1 : 0, mostRecent) : QVariantList();
}

bool Announcements::hasMore() const { return all_.size() > mostRecent; }

QVariantList Announcements::headlines() const {
    const Json& wanted = config_.valueAtPath("features.android.announcements_count");
    // A negative number becomes 0 and so shows none; a value that is no number gives two.
    const qint64 count = wanted.is_number() ? std::max(0, wanted.get<int>()) : usualHeadlines;
    if (!isShown() || count == 0)
        return {};
    // With four announcements and a count of 1, three are returned; with three announcements and
    // the same count, one. mid() stops at the end of a shorter list.
    return all_.mid(0, hasMore() ? mostRecent : count);
}

Task<> Announcements::refresh() {
    Json records;
    try {
        const HttpReply reply = co_await session_.sendAuthorized("/announcements/");
        const auto answer = reply.json();
        if (reply.status != 200 || !answer || !answer->is_array())
            co_return;
        records = *answer;
    } catch (const Failure& failure) {
        co_return logLine(QStringLiteral("加载公告失败: ") + failure.message());
    }
    // Compares the times as text, which matches their order in time as long as they share one
    // format and offset. Equal times keep the order of the service.
    std::stable_sort(records.begin(), records.end(), [](const Json& left, const Json& right) {
        return textAt(left, "created_at") > textAt(right, "created_at");
    });
    all_.clear();
    // The day of this refresh decides whether a date shows its year; the texts stay as they are
    // until the next one.
    for (const Json& record : records)
        all_.append(QVariant::fromValue(readAnnouncement(record, clock_.now().date())));
    emit changed();
}

void Announcements::markAnnouncementSeen(qint64 id) {
    // The mark only rises: with 7 stored, opening number 5 changes nothing, so older ones never
    // make newer ones unseen again.
    if (id <= seenId())
        return;
    preferences_.set(seenKey, id);
    emit changed();
}

void Announcements::openAnnouncementViewer(const QVariant& announcement) {
    // Matched by id, as the view may hold a copy from before a refresh. One that is gone from the
    // list is shown alone, at index 0.
    const auto idOf = [](const QVariant& one) { return one.value<Announcement>().id; };
    const auto found = std::find_if(all_.cbegin(), all_.cend(),
                                    [&](const QVariant& one) { return idOf(one) == idOf(announcement); });
    const bool isThere = found != all_.cend();
    const int index = isThere ? int(found - all_.cbegin()) : 0;
    const QVariantList shown = isThere ? all_ : QVariantList{announcement};
    navigator_.show("AnnouncementViewerPage", {{"announcements", shown}, {"start", index}});
}

void addAnnouncements(AppContext& context) {
    context.add<Announcements>(context.get<AuthSession>(), context.get<Navigator>(),
                               context.get<AppConfigProvider>(), context.get<Clock>(),
                               context.get<Preferences>());
    // The first text is the name that show() and open() are called with, as in
    // AnnouncementPopups::showAll(), so both places must change together.
    const PagesOf announcements(context.get<Navigator>(), "Kivora/Announcements");
    announcements.add("AnnouncementListPage", "AnnouncementListPageView");
    announcements.add("AnnouncementViewerPage", "AnnouncementViewerPageView");
    announcements.add("AnnouncementSheet", "AnnouncementSheetView", Route::Sheet);
    announcements.add("AnnouncementDetailSheet", "AnnouncementDetailSheetView", Route::Sheet);
    announcements.add("AllAnnouncementsSheet", "AllAnnouncementsSheetView", Route::Sheet);
}
