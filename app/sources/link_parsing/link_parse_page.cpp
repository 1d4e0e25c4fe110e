/*
 * Finds a link in the text of the input field and opens the page of a known source, shows a share
 * link with its passcode, or asks the parse service for a playable address. edit() and
 * pasteFromClipboard() lead into parse(), which resets the state, tries leaveToSource() and then
 * waits for ask(). body() picks what is shown from isParsing_, result_, driveName_ and error_; the
 * player, the clipboard and the rooms take their data from result_.
 */
#include "app/sources/link_parsing/link_parse_page.h"

#include "app/core/auth_session.h"
#include "app/core/navigator.h"
#include "app/core/notices.h"
#include "app/library/video_sources.h"
#include "app/room/making/room_import.h"
#include "app/room/making/source_room.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

#include <QClipboard>
#include <QGuiApplication>

namespace {

const QString roomTag = QStringLiteral("视频解析");
const QString baiduDrive = QStringLiteral("pan.baidu.com");

/// The service looks only at secure addresses.
QString secured(const QString& link) {
    return link.startsWith(QLatin1String("http://")) ? "https" + link.mid(4) : link;
}

std::optional<PastedLinkTarget> linkIn(const QString& text) {
    const QString url = extractLinkFromText(text);
    if (url.isEmpty())
        return std::nullopt;
    return PastedLinkTarget{url, extractShareLink(text).value_or(PastedLinkTarget()).passcode};
}

} // namespace

QStringList LinkParsePage::platforms() const {
    static const QStringList first{"抖音", "快手",   "红果短剧", "小红书",
                                   "微博", "视频号", "西瓜视频", "今日头条"};
    static const QStringList others{"知乎", "AcFun", "好看视频", "梨视频", "皮皮虾", "最右",
                                    "微视", "美拍",  "新片场",   "央视频", "虎牙",   "得物"};
    return isExpanded_ ? first + others : first;
}

// The order decides: a running parse hides the rest, and Platforms is left when nothing else is
// set.
LinkParsePage::Body LinkParsePage::body() const {
    if (isParsing_)
        return Parsing;
    if (!result_.videoUrl.isEmpty())
        return Result;
    if (!driveName_.isEmpty())
        return ShareLink;
    return error_ ? Problem : Platforms;
}

QString LinkParsePage::status() const {
    if (!platformLabel_.isEmpty())
        return QStringLiteral("识别到 · ") + platformLabel_;
    return isParsing_ ? QStringLiteral("正在解析…") : QString();
}

// parse() gives Baidu links the kind unsupported too, so they have to be ruled out by their host.
bool LinkParsePage::canSniff() const {
    return error_ && error_->kind == LinkParseErrorKind::unsupported &&
           !hostMatchesDomain(urlHost(link_.url), baiduDrive);
}

void LinkParsePage::edit(const QString& input) {
    if (input == input_)
        return;
    // One character more than before counts as typing; a longer paste is parsed without the delay.
    const bool isTyped = input.size() == input_.size() + 1;
    input_ = input;
    emit changed();
    // Who empties the field after a failure tries once more.
    if (input_.trimmed().isEmpty() && body() == Platforms)
        lastAutoParsedLink_.clear();
    const auto target = linkIn(input_);
    // The site's own page would else open over a link that somebody has half typed.
    typing_.reset();
    // The delay holds for links of a known source alone. Each change of the text drops the earlier
    // timer, so the 800 ms run from the last character.
    if (isTyped && target && app<VideoSources>().ofLink(target->url))
        typing_.emplace(app<Clock>(), [this] { parseNewLink(); }).once(800ms);
    else
        parseNewLink();
}

// Skips the link it took last, so further typing around it does not ask twice. While a parse runs
// it does nothing; parse() looks at the field again at its end.
void LinkParsePage::parseNewLink() {
    const auto target = linkIn(input_);
    if (!target || target->url == lastAutoParsedLink_ || isParsing_)
        return;
    lastAutoParsedLink_ = target->url;
    parse();
}

// parse() calls this after parseNewLink() has noted the link. Clearing lastAutoParsedLink_ here
// would let the next edit ask for the same link again.
void LinkParsePage::resetParseState() {
    latest_.cancel();
    isParsing_ = false;
    link_ = {};
    platformLabel_.clear();
    driveName_.clear();
    result_ = {};
    error_.reset();
    emit changed();
}

// Forgets the last link as well, so that the same one can be entered again; showPlatforms() alone
// keeps it in mind.
void LinkParsePage::clear() {
    lastAutoParsedLink_.clear();
    showPlatforms();
}

void LinkParsePage::showPlatforms() {
    input_.clear();
    resetParseState();
}

void LinkParsePage::pasteFromClipboard() {
    const QString text = QGuiApplication::clipboard()->text();
    if (text.isEmpty())
        return;
    input_ = text;
    emit changed();
    // Goes straight to parse(), past the check for the last link, so pasting the same link asks
    // again.
    if (linkIn(text))
        parse();
}

// False means that parse() goes on by itself: no source knows the link, or the source has a
// pasteHint. Where there can be a passcode the page waits for openDrive(); otherwise the source's
// page opens at once.
bool LinkParsePage::leaveToSource(const PastedLinkTarget& target) {
    const VideoSource* source = app<VideoSources>().ofLink(target.url);
    if (!source || !source->links.pasteHint.isEmpty())
        return false;
    if (source->links.hasPasscode) {
        link_ = target;
        platformLabel_ = driveName_ = source->name;
        emit changed();
    } else {
        app<Navigator>().show(source->links.page, {{"link", target.url}});
    }
    return true;
}

Task<> LinkParsePage::parse() {
    const auto target = linkIn(input_);
    if (!target)
        co_return app<Notices>().showSnackBar(QStringLiteral("未找到有效链接"));
    // Has to come before leaveToSource(), which sets link_, platformLabel_ and driveName_; the
    // reset would clear them.
    resetParseState();
    if (leaveToSource(*target))
        co_return;
    link_ = *target;
    const QString host = urlHost(link_.url);
    platformLabel_ = platformLabelForHost(host);
    if (hostMatchesDomain(host, baiduDrive)) {
        platformLabel_ = QStringLiteral("百度网盘");
        co_return showError({LinkParseErrorKind::unsupported, QStringLiteral("暂不支持百度网盘"),
                             QStringLiteral("百度网盘的分享链接暂时无法解析。")});
    }
    isParsing_ = true;
    emit changed();
    auto& notices = app<Notices>();
    // A thrown failure shows a toast and leaves error_ empty, so body() falls back to Platforms.
    // An error that ask() reads from the answer is shown as Problem instead.
    try {
        co_await ask(secured(link_.url));
    } catch (const ApiTimeoutException& error) {
        logLine(QStringLiteral("解析超时: ") + error.message());
        notices.showWarningToast(QStringLiteral("解析超时: 解析服务响应时间过长，请稍后重试"));
    } catch (const Failure& failure) {
        logLine(QStringLiteral("解析错误: ") + failure.message());
        notices.showErrorToast(failure.message());
    }
    isParsing_ = false;
    emit changed();
    // Somebody types, and the link was longer than it seemed.
    const auto now = linkIn(input_);
    if (now && now->url != link_.url && (!typing_ || !typing_->isActive()))
        parseNewLink();
}

// The link is taken by value, since a reference could dangle while the coroutine is suspended.
Task<> LinkParsePage::ask(QString link) {
    const Task<HttpReply> asking =
        app<ApiClient>().get(QStringLiteral("/api/video/parse?url=") + queryComponent(link), {}, 35s);
    const HttpReply reply = co_await latest_(asking);
    if (reply.status == 401)
        throw Failure(QStringLiteral("请先登录后再解析"));
    const std::optional<Json> json = reply.json();
    if (!json)
        throw Failure(QStringLiteral("解析服务的回答无法读取"));
    const auto parsed = readParsedLink(*json, urlHost(link));
    if (const auto* result = std::get_if<LinkParseResult>(&parsed))
        result_ = *result;
    else
        error_ = std::get<LinkParseError>(parsed);
    // The name from the service replaces the label found by host; an empty one leaves that label.
    if (const QString& named = error_ ? error_->platform : result_.platform; !named.isEmpty())
        platformLabel_ = named;
}

void LinkParsePage::showError(LinkParseError error) {
    error_ = std::move(error);
    emit changed();
}

void LinkParsePage::openDrive() {
    if (const VideoSource* source = app<VideoSources>().ofLink(link_.url))
        app<Navigator>().show(source->links.page, {{"link", link_.url}, {"passcode", link_.passcode}});
}

void LinkParsePage::sniff() {
    app<Navigator>().show(QStringLiteral("VideoSniffPage"), {{"initialUrl", link_.url}});
}

void LinkParsePage::openBilibili() { app<Navigator>().show(QStringLiteral("BilibiliParsePage")); }

void LinkParsePage::play() {
    const QVariantMap video{{"videoUrl", result_.videoUrl}, {"title", result_.title}};
    app<Navigator>().show(QStringLiteral("VanteloVideoPlayer"), {{"video", video}});
}

void LinkParsePage::copyAddress() {
    QGuiApplication::clipboard()->setText(result_.videoUrl);
    app<Notices>().showSuccessToast(QStringLiteral("视频链接已复制到剪贴板"));
}

Json LinkParsePage::entry() const { return {{"name", result_.title}, {"url", result_.videoUrl}}; }

void LinkParsePage::createRoom() {
    if (!app<AuthSession>().isSignedIn())
        return app<Notices>().showSnackBar(QStringLiteral("请先登录账号再使用创建房间功能"));
    // The list has one entry, so current_episode is 0. base_url holds the link that was entered,
    // video_url the address found for it.
    SourceRoom room{.title = QStringLiteral("创建新房间"),
                    .name = result_.title,
                    .maySmallBePublic = true,
                    .video = {{"video_url", result_.videoUrl},
                              {"video_urls", Json::array({entry()})},
                              {"current_episode", 0},
                              {"video_avatar", result_.coverUrl},
                              {"tag", roomTag},
                              {"base_url", Json::array({secured(link_.url)})}},
                    .next = SourceRoom::Next::toast,
                    .toast = QStringLiteral("房间创建成功，房间码: %1")};
    createSourceRoom(context(), std::move(room));
}

// The title goes over as it is, even empty, while editedVideoName falls back to a fixed name. The
// leading :: calls the free function and not this method again.
void LinkParsePage::importToRoom() {
    ImportToRoomRequest request{
        .videoUrl = result_.videoUrl, .title = result_.title, .tag = roomTag, .coverUrl = result_.coverUrl};
    request.editorEntries = Json::array({entry()});
    request.editedVideoName = result_.title.isEmpty() ? QStringLiteral("视频") : result_.title;
    ::importToRoom(context(), std::move(request));
}
