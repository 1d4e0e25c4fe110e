/*
 * Drives the page that parses a link, shows what it holds and plays it. Text from the field, the
 * clipboard or the search page goes through parseText() to parse(), which asks the parser and
 * hands the film to show(); film_ then feeds the getters that the view reads. Parsing, season
 * changes and address lookups all run through latest_, which a new parse or leaving the result
 * cancels. Parts of a series may come without an address, which play() has looked up before it
 * opens the player.
 */
#include "app/sources/bilibili/pages/bilibili_parse_page.h"

#include "app/core/navigator.h"
#include "app/core/notices.h"
#include "app/sources/bilibili/bilibili_account_store.h"
#include "app/sources/bilibili/bilibili_links.h"
#include "app/sources/bilibili/bilibili_search.h"
#include "app/sources/bilibili/pages/quality_choice.h"
#include "app/ui/overlays/operation_dialog.h"
#include "platform/text/amount_text.h"

#include <QClipboard>
#include <QGuiApplication>

Task<> BilibiliParsePage::start() {
    // A link that starts the client is here before the sign-in has been read.
    co_await app<Secrets>().ready();
    // Bindings may have read the account before the secrets were ready, so they are told to read
    // it again.
    emit accountChanged();
    if (!linkText_.trimmed().isEmpty())
        co_await parseText();
}

void BilibiliParsePage::setLinkText(const QString& text) {
    if (text == linkText_)
        return;
    linkText_ = text;
    emit changed();
}

QVariantList BilibiliParsePage::searchTypes() {
    QVariantList types;
    for (const BilibiliSearchType& type : bilibiliSearchTypes())
        types.append(QVariantMap{{"id", type.id}, {"label", type.label}, {"iconName", type.iconName}});
    return types;
}

bool BilibiliParsePage::isSignedIn() const { return app<BilibiliAccountStore>().hasSavedLogin(); }

QString BilibiliParsePage::userName() const {
    const auto login = app<BilibiliAccountStore>().load();
    return login && !login->userName.isEmpty() ? login->userName : QStringLiteral("已登录");
}

QString BilibiliParsePage::summary() const {
    if (!film_)
        return {};
    QStringList facts{film_->video.authorName};
    if (film_->video.isMultiPart())
        facts.append(QStringLiteral("共 %1 %2").arg(film_->video.parts.size()).arg(isBangumi() ? "集" : "P"));
    facts.removeAll({});
    return facts.join(QStringLiteral(" · "));
}

QVariantList BilibiliParsePage::qualities() const {
    QVariantList offered;
    if (film_)
        for (const BilibiliQuality& quality : film_->video.qualities)
            offered.append(QVariantMap{{"id", quality.id}, {"name", quality.description}});
    return offered;
}

QString BilibiliParsePage::qualityName() const {
    return film_ && !film_->video.qualities.empty() ? qualityLabel(film_->video.qualities, film_->quality)
                                                    : QString();
}

QVariantList BilibiliParsePage::seasons() const {
    QVariantList seasons;
    // isBangumi() is true just with a film, so film_ can be read here without a check of its own.
    if (isBangumi() && film_->video.seasons.size() > 1)
        for (const BilibiliVideoInfo::Season& season : film_->video.seasons)
            seasons.append(QVariantMap{{"id", season.id}, {"title", season.title}});
    return seasons;
}

QVariantList BilibiliParsePage::parts() const {
    QVariantList parts;
    if (film_)
        for (const BilibiliVideoPart& part : film_->video.parts)
            parts.append(
                QVariantMap{{"name", part.name},
                            {"duration", part.seconds > 0 ? paddedClockText(part.seconds) : QString()},
                            {"isLocked", part.isLocked}});
    return parts;
}

QString BilibiliParsePage::playLabel() const {
    if (!film_ || !film_->video.isMultiPart())
        return QStringLiteral("播放");
    // selectedPart_ counts from 0 and the label from 1, so 0 reads "P1".
    return (isBangumi() ? QStringLiteral("播放第 %1 集") : QStringLiteral("播放 P%1")).arg(selectedPart_ + 1);
}

Task<> BilibiliParsePage::parseText() {
    auto& notices = app<Notices>();
    if (linkText_.trimmed().isEmpty())
        co_return notices.showSnackBar(QStringLiteral("请输入视频链接"));
    const std::optional<QString> link = extractBilibiliLink(linkText_.trimmed());
    if (!link)
        co_return notices.showSnackBar(QStringLiteral("未找到有效链接"));
    co_await parse(*link, std::nullopt);
}

// Sets the parse against a limit of 30 seconds. The limit holds for the parse as a whole and not
// for each of its requests; when it runs out, HttpTimeoutError goes to the caller.
Task<BilibiliVideoInfo> BilibiliParsePage::askWithin(QString link, int quality) {
    const CancelSource requests;
    const Task<BilibiliVideoInfo> asking = app<BilibiliParser>().parseVideo(link, quality, requests.token());
    const Task<bool> waiting = doneWithin(app<Clock>(), asking, 30s);
    const bool isDone = co_await waiting;
    if (!isDone)
        throw HttpTimeoutError(30s);
    BilibiliVideoInfo video = co_await asking;
    co_return video;
}

// The link comes by value because it may be that of film_, which show() replaces. Whatever still
// runs through latest_ is cancelled first. A failure clears the result shown before.
Task<> BilibiliParsePage::parse(QString link, std::optional<int> quality) {
    latest_.cancel();
    isParsing_ = true;
    emit changed();
    try {
        if (!isBilibiliLink(link))
            throw Failure(QStringLiteral("请输入B站视频链接"));
        const Task<BilibiliVideoInfo> asking =
            latest_(askWithin(link, quality.value_or(highestUsualQuality)));
        const BilibiliVideoInfo video = co_await asking;
        // Without a wish the request asks for highestUsualQuality, and the best quality that the
        // answer offers is then chosen. With a wish, pickQuality() matches it against the offered
        // ones, as the video may not have it.
        const int chosen = quality ? pickQuality(video.qualities, *quality) : bestQuality(video.qualities);
        show(BilibiliFilm{video, link, chosen});
    } catch (const HttpTimeoutError& timeout) {
        show(std::nullopt);
        app<Notices>().showWarningToast(QStringLiteral("解析超时: ") + timeout.message());
    } catch (const Failure& failure) {
        show(std::nullopt);
        app<Notices>().showErrorToast(QStringLiteral("解析失败: ") + failure.message());
    }
    isParsing_ = false;
    emit changed();
}

// selectedPart_ is set before the signals go out, since the view reads it in answer to them. Both
// signals are needed: selectedPart and playLabel listen to changed(), the film's other properties
// to filmChanged().
void BilibiliParsePage::show(std::optional<BilibiliFilm> film) {
    film_ = std::move(film);
    selectedPart_ = film_ ? film_->video.resolvedPart : 0;
    emit filmChanged();
    emit changed();
}

void BilibiliParsePage::leaveResult() {
    latest_.cancel();
    isParsing_ = false;
    show(std::nullopt);
}

void BilibiliParsePage::pasteFromClipboard() {
    const QString text = QGuiApplication::clipboard()->text();
    if (text.isEmpty())
        return;
    // The text lands in the field even when it holds no link. Parsing begins just when one is
    // found, so pasting other text brings no message.
    setLinkText(text);
    if (extractBilibiliLink(text))
        parseText();
}

Task<> BilibiliParsePage::searchFor(QString type) {
    const QVariantMap arguments{{"type", type}};
    const QVariant link = co_await app<Navigator>().open(QStringLiteral("BilibiliSearchPage"), arguments);
    if (link.toString().isEmpty())
        co_return;
    // Clears the old film first, so that it does not stand beside the new link while that is
    // parsed.
    leaveResult();
    setLinkText(link.toString());
    co_await parseText();
}

Task<> BilibiliParsePage::changeQuality(int id) {
    const OperationDialog progress(app<Navigator>(), QStringLiteral("正在切换画质..."));
    co_await parse(film_->link, id);
}

Task<> BilibiliParsePage::changeSeason(QString id, QString title) {
    const OperationDialog progress(app<Navigator>(), QStringLiteral("正在加载: %1...").arg(title));
    const QString link = bangumiLink("ss" + id);
    // Read before the wait, since film_ may be replaced or gone afterwards.
    const int wanted = film_->quality;
    try {
        const Task<BilibiliVideoInfo> asking = latest_(askWithin(link, wanted));
        const BilibiliVideoInfo video = co_await asking;
        // The season's own link is stored, so a later change of quality stays within this season.
        show(BilibiliFilm{video, link, pickQuality(video.qualities, wanted)});
    } catch (const Failure& failure) {
        // Other than in parse(), the film shown before stays in place.
        app<Notices>().showSnackBar(QStringLiteral("切换失败: ") + failure.message());
    }
}

Task<> BilibiliParsePage::resolvePart(int index) {
    const BilibiliVideoPart part = film_->video.parts[size_t(index)];
    const OperationDialog progress(app<Navigator>(), QStringLiteral("正在获取播放地址..."));
    const BilibiliCaller caller;
    const Task<BilibiliStreams> finding =
        app<BilibiliParser>().resolveBangumiEpisode(part.cid, part.episodeId, film_->quality, caller);
    const BilibiliStreams streams = co_await latest_(finding);
    // Looked up again because the part above is a copy. The address has to be written into film_
    // itself, so that a later play() finds it and need not ask again.
    BilibiliVideoPart& known = film_->video.parts[size_t(index)];
    known.videoUrl = streams.videoUrl;
    known.audioUrl = streams.audioUrl;
}

Task<> BilibiliParsePage::play(int index) {
    // The index comes from the view. resolvePart() relies on this check and makes none of its own.
    if (!film_ || index < 0 || size_t(index) >= film_->video.parts.size())
        co_return;
    selectedPart_ = index;
    emit changed();
    // Stays as it is when the lookup brings no address without failing, or when the part is no
    // episode and so is not looked up at all.
    QString problem = QStringLiteral("获取播放地址失败");
    const BilibiliVideoPart& wanted = film_->video.parts[size_t(index)];
    if (wanted.videoUrl.isEmpty() && wanted.isEpisode()) {
        try {
            co_await resolvePart(index);
        } catch (const Failure& failure) {
            problem = failure.message();
        }
    }
    const BilibiliVideoPart part = film_->video.parts[size_t(index)];
    if (part.videoUrl.isEmpty())
        co_return app<Notices>().showErrorToast(problem);
    openPlayer(part);
}

void BilibiliParsePage::openPlayer(const BilibiliVideoPart& part) {
    QVariantMap headers;
    for (const auto& [name, value] : app<BilibiliCookieJar>().headers())
        if (!name.startsWith(QLatin1String("Accept")))
            headers.insert(name, value);
    const QVariantMap video{{"videoUrl", part.videoUrl},
                            {"title", part.name.isEmpty() ? title() : part.name},
                            {"requestHeaders", headers},
                            {"audioUrl", part.audioUrl}};
    app<Navigator>().show(QStringLiteral("VanteloVideoPlayer"), {{"video", video}});
}

void BilibiliParsePage::createRoom() {
    if (film_)
        createBilibiliRoom(context(), *film_);
}

Task<> BilibiliParsePage::signIn() {
    const QVariant isDone = co_await app<Navigator>().open(QStringLiteral("BilibiliTvLoginDialog"));
    emit accountChanged();
    // Whoever signs in with a film before him does it for the better qualities.
    if (isDone.toBool() && film_)
        co_await parse(film_->link, std::nullopt);
}

Task<> BilibiliParsePage::signOut() {
    const Notices::Question question{.title = QStringLiteral("退出登录"),
                                     .message = QStringLiteral("确定要退出B站账号登录吗？"),
                                     .confirmLabel = QStringLiteral("确定")};
    const bool isSure = co_await app<Notices>().confirm(question);
    if (!isSure)
        co_return;
    // Both must go: the store answers isSignedIn(), while the jar supplies the headers for the
    // player. accountChanged() follows, so that the view reads the cleared state.
    app<BilibiliAccountStore>().clear();
    app<BilibiliCookieJar>().clear();
    emit accountChanged();
    app<Notices>().showSnackBar(QStringLiteral("已退出B站登录"));
}
