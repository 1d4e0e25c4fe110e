/*
 * Shows one title, starting from the subject the schedule passed in and replacing it with the
 * fuller one that the service returns. The getters work out their texts from the subject, the
 * episodes and the loading state each time they are read, and one shared signal tells the view to
 * read them again. The watching mark is not kept here but read from and written to the follow
 * store.
 */
#include "app/sources/bangumi/bangumi_detail_page.h"

#include "app/core/notices.h"
#include "app/core/outside_host.h"
#include "app/sources/bangumi/bangumi_texts.h"
#include "platform/text/date_text.h"

#include <QClipboard>
#include <QGuiApplication>

namespace {

/// The catalogue's pages of titles, each under its id. Only our own service names it.
constexpr OutsideHost subjectPages{"bangumi_subjects", ""};

} // namespace

void BangumiDetailPage::opened() {
    connect(&app<BangumiFollowStore>(), &BangumiFollowStore::changed, this, &BangumiDetailPage::changed);
    // The callback in loadDetail emits nothing itself; the view learns of loading progress through
    // this forwarding.
    connect(&loading_, &Loading::changed, this, &BangumiDetailPage::changed);
    loadDetail();
}

void BangumiDetailPage::loadDetail() {
    // Only the id is used for the request, so the subject must be set before the page opens. On a
    // result the whole subject is replaced, not merged.
    loading_.run(app<BangumiService>().fetchBangumiSubject(subject_.id), [this](BangumiSubjectDetail detail) {
        subject_ = std::move(detail.subject);
        episodes_ = std::move(detail.episodes);
    });
}

QString BangumiDetailPage::originalName() const {
    // Trimmed because title() is trimmed as well. Without a Chinese name, title() falls back to
    // this same name and the result is empty.
    const QString name = subject_.name.trimmed();
    return name == title() ? QString() : name;
}

QString BangumiDetailPage::metaLine() const { return ::metaLine(subject_); }

QString BangumiDetailPage::score() const {
    // One decimal, so 8.66 reads "8.7"; a score of 0 means there is none and gives a dash.
    return subject_.rating.score > 0 ? QString::number(subject_.rating.score, 'f', 1) : QStringLiteral("—");
}

QString BangumiDetailPage::votes() const {
    return subject_.rating.count < 1 ? QStringLiteral("暂无评分")
                                     : QStringLiteral("%1 人评分").arg(subject_.rating.count);
}

QString BangumiDetailPage::summaryState() const {
    // Loading is asked first and so wins over an error text; "no summary" is left for a load that
    // is neither running nor failed.
    if (loading_.isLoading())
        return QStringLiteral("正在加载简介…");
    return loading_.errorText().isEmpty() ? QStringLiteral("暂无简介")
                                          : QStringLiteral("简介加载失败，点下方重试");
}

QVariantList BangumiDetailPage::episodes() const {
    const QDate today = app<Clock>().now().date();
    QVariantList list;
    for (const BangumiEpisode& episode : episodes_) {
        const std::optional<QDateTime> time = tryParseDateTime(episode.airdate);
        // Converted to local time before the date is taken: 16:30 UTC on 5 April is already 6
        // April at UTC+8 and reads "4/6". An airdate that can't be parsed leaves an invalid date,
        // which gives an empty text and never equals today.
        const QDate date = time ? time->toLocalTime().date() : QDate();
        const QString day = date.isValid() ? QStringLiteral("%1/%2").arg(date.month()).arg(date.day()) : "";
        list.append(QVariantMap{{"label", episodeLabel(episode)},
                                {"date", date == today ? QStringLiteral("今晚") : day},
                                {"isTonight", date == today}});
    }
    return list;
}

bool BangumiDetailPage::isWatching() const {
    return app<BangumiFollowStore>().statusOf(subject_.id) == BangumiFollowStatus::watching;
}

void BangumiDetailPage::toggleWatching() {
    // Watching is cleared to no mark at all; a title marked watched or dropped becomes watching
    // and loses its earlier mark.
    app<BangumiFollowStore>().setStatus(subject_.id, isWatching() ? BangumiFollowStore::Status()
                                                                  : BangumiFollowStatus::watching);
}

void BangumiDetailPage::share() {
    QString text = title();
    // Without a configured address only the title is copied.
    if (const QString pages = addressOf(context(), subjectPages); !pages.isEmpty())
        text += QStringLiteral("\n%1/%2").arg(pages).arg(subject_.id);
    QGuiApplication::clipboard()->setText(text);
    app<Notices>().showSuccessToast(QStringLiteral("已复制，可以粘贴给朋友"));
}

void BangumiDetailPage::findSources() {
    // A subject with neither name gives an empty title, and then no search is opened.
    if (!title().isEmpty())
        app<Navigator>().open("VideoSearchPage", {{"keyword", title()}});
}
