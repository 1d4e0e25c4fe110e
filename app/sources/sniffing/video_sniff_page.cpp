/*
 * Finds the video addresses a web page requests and offers to play them, copy them or take them
 * into a room. The sniffer reports by signals: onBusy() starts a fresh list, addSource() fills it
 * and addMessage() writes the log. sources_ and selectedSource_ are the state behind the view, and
 * showSources() must follow a change to either. A search needs a signed-in account and an address.
 */
#include "app/sources/sniffing/video_sniff_page.h"

#include "app/core/auth_session.h"
#include "app/core/navigator.h"
#include "app/core/notices.h"
#include "app/player/video_page/watched_video.h"
#include "app/room/making/room_import.h"
#include "app/room/making/source_rooms.h"
#include "app/room/record/room_readers.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

#include <QClipboard>
#include <QGuiApplication>

namespace {
const QString title = QStringLiteral("视频嗅探");
const QString roomTag = QStringLiteral("视频解析");
/// Nobody looks through more, and a page can name any number.
constexpr size_t mostSources = 200;

Json entryOf(const QString& source) { return {{"name", title}, {"url", source}}; }

bool isPlaylist(const QString& source) { return source.contains(QLatin1String(".m3u8")); }
} // namespace

void VideoSniffPage::opened() {
    pageAddress_ = pageAddress_.trimmed();
    sniffer_ = std::make_unique<VideoSniffer>(app<Clock>());
    // Connected before anything can start, so that no signal of the first search is missed.
    connect(sniffer_.get(), &VideoSniffer::busyChanged, this, &VideoSniffPage::onBusy);
    connect(sniffer_.get(), &VideoSniffer::urlFound, this, &VideoSniffPage::addSource);
    connect(sniffer_.get(), &VideoSniffer::messageAdded, this, &VideoSniffPage::addMessage);
    // A layout that is not complete yet gives no place to the button that stops it.
    if (canStart())
        QMetaObject::invokeMethod(this, &VideoSniffPage::startSniffing, Qt::QueuedConnection);
    else
        prepare();
}

Task<> VideoSniffPage::prepare() {
    try {
        co_await sniffer_->attach();
    } catch (const Failure& failure) {
        // A search tries again, and tells by itself.
        setProblem(failure.message());
    }
}

// Both checks come before anything is cleared, so a refused search leaves the earlier sources and
// log in place.
Task<> VideoSniffPage::sniff() {
    if (!app<AuthSession>().isSignedIn())
        co_return setProblem(QStringLiteral("请先登录账号再使用视频嗅探功能"));
    const QString address = pageAddress_.trimmed();
    if (address.isEmpty())
        co_return setProblem(QStringLiteral("请输入视频URL"));
    log_.clear();
    isNew_ = false;
    // Called directly, without waiting for the sniffer's signal, so the old sources and problem
    // are gone before the first suspension.
    onBusy(true);
    QString problem;
    try {
        co_await sniffer_->sniff(address);
        // Nothing to reset here: the sniffer's busyChanged signal ends the busy state through
        // onBusy().
        co_return;
    } catch (const VideoSourceParseCancelled&) {
        co_return; // A newer search is under way.
    } catch (const VideoSourceParseTimeout&) {
        // The log says so already.
    } catch (const Failure& failure) {
        problem = failure.message();
    }
    // A timeout gets here with an empty problem, so the search ends without an error text. Sources
    // found until then stay in the list.
    setSniffing(false);
    setProblem(problem);
}

// Only the start of a search clears anything; at its end the results stay. Emptying
// selectedSource_ lets the first source of the new search be selected again.
void VideoSniffPage::onBusy(bool isBusy) {
    if (isBusy) {
        sources_.clear();
        selectedSource_.clear();
        problem_.clear();
        showSources();
    }
    setSniffing(isBusy);
}

// Every report is logged, with its address redacted, even if the source is known or the list is
// full. Of a.mp4, b.m3u8 and c.m3u8, in this order, a.mp4 is selected first and b.m3u8 replaces
// it; c.m3u8 does not, as a playlist is already selected.
void VideoSniffPage::addSource(const QString& source) {
    logLine(QStringLiteral("发现视频源: ") + redactAddress(source));
    const bool isKnown = std::ranges::find(sources_, source, &FoundSource::address) != sources_.end();
    if (isKnown || sources_.size() == mostSources)
        return;
    sources_.push_back({source});
    // The first one, unless a playlist follows: that has every quality.
    if (selectedSource_.isEmpty() || (isPlaylist(source) && !isPlaylist(selectedSource_)))
        selectedSource_ = source;
    showSources();
}

// The marks are derived anew from selectedSource_ each time. Addresses are unique in the list, so
// at most one row is marked.
void VideoSniffPage::showSources() {
    for (FoundSource& source : sources_)
        source.isSelected = source.address == selectedSource_;
    rows_.show(sources_);
    emit changed();
}

void VideoSniffPage::addMessage(const QString& message) {
    // The sniffer sends this exact word as a command to empty the log, not as a line for it.
    if (message == QLatin1String("clear"))
        log_.clear();
    else
        log_.addLine(message);
}

void VideoSniffPage::setSniffing(bool isSniffing) {
    isSniffing_ = isSniffing;
    emit changed();
}

void VideoSniffPage::setProblem(const QString& problem) {
    problem_ = problem;
    emit changed();
}

// The number of sources goes before the running search, and it stays after the search has ended.
QString VideoSniffPage::status() const {
    if (!sources_.empty())
        return QStringLiteral("已发现 %1 个来源").arg(sources_.size());
    return isSniffing_ ? QStringLiteral("正在嗅探…") : QString();
}

// The first match in this order wins, and it may stand anywhere in the address, as a query can
// follow the ending. So "/x.mp4/index.m3u8" is "M3U8".
QString FoundSource::kind() const {
    const std::pair<const char*, const char*> kinds[] = {
        {".m3u8", "M3U8"}, {".mp4", "MP4"}, {".flv", "FLV"}, {".ts", "TS"}};
    for (const auto& [ending, kind] : kinds)
        if (address.contains(QLatin1String(ending), Qt::CaseInsensitive))
            return QLatin1String(kind);
    return QStringLiteral("视频");
}

void VideoSniffPage::select(const QString& source) {
    selectedSource_ = source;
    showSources();
}

void VideoSniffPage::copySource(const QString& source) {
    QGuiApplication::clipboard()->setText(source);
    app<Notices>().showSnackBar(QStringLiteral("已复制到剪贴板"), 2000);
}

void VideoSniffPage::copyLog() {
    QGuiApplication::clipboard()->setText(log_.lines().join(u'\n'));
    app<Notices>().showSnackBar(QStringLiteral("日志已复制"), 1000);
}

// The source is taken by value because it must outlast the wait for the sheet. Any other answer
// does nothing.
Task<> VideoSniffPage::askWhatToDo(QString source) {
    const QVariant answer = co_await app<Navigator>().open(QStringLiteral("SniffedSourceSheet"));
    if (answer == QStringLiteral("play"))
        co_await playSource(source);
    else if (answer == QStringLiteral("create"))
        co_await createRoomFromSource(source);
    else if (answer == QStringLiteral("import"))
        co_await importSourceToRoom(source);
}

Task<> VideoSniffPage::playSource(QString source) {
    const QString address = pageAddress_.trimmed();
    const QString host = urlHost(address);
    // Lives in this coroutine, while the player page gets a bare pointer to it. The co_await at
    // the end keeps it alive until that page is closed; opening the page without waiting would
    // leave the pointer dangling.
    WatchedVideo watched(*this);
    watched.open({{"title", host.isEmpty() ? QStringLiteral("嗅探视频") : QStringLiteral("嗅探 · ") + host},
                  {"videoUrl", source},
                  {"imageUrl", ""},
                  {"description", address.isEmpty() ? QString() : QStringLiteral("来源: ") + address},
                  {"subtitle", title},
                  {"sourceType", "sniffer"}});
    // Built after watched.open(), which has to know the video before startPosition() can tell
    // where it was left.
    const QVariantMap video{
        {"videoUrl", source}, {"title", title}, {"startPosition", watched.startPosition()}};
    const QVariantMap arguments{{"video", video}, {"watched", QVariant::fromValue(&watched)}};
    co_await app<Navigator>().open(QStringLiteral("SniffedVideoPage"), arguments);
}

Task<> VideoSniffPage::createRoomFromSource(QString source) {
    if (!app<AuthSession>().isSignedIn())
        co_return app<Notices>().showSnackBar(QStringLiteral("请先登录账号再使用创建房间功能"));
    // The source is given twice, as the current video and as the only entry of the list, so
    // episode 0 points to the same address. The %1 in the toast is left open here for the room
    // code.
    SourceRoom room{.title = QStringLiteral("创建新房间"),
                    .name = title,
                    .maySmallBePublic = true,
                    .video = {{"video_url", source},
                              {"video_urls", Json::array({entryOf(source)})},
                              {"current_episode", 0},
                              {"video_avatar", ""},
                              {"tag", roomTag}},
                    .next = SourceRoom::Next::toast,
                    .toast = QStringLiteral("房间创建成功，房间码: %1")};
    co_await createSourceRoom(context(), std::move(room));
}

// Without a source there is nothing to import, so the person is asked to wait and no request is
// made.
Task<> VideoSniffPage::importSourceToRoom(QString source) {
    if (source.isEmpty())
        co_return app<Notices>().showWarningToast(QStringLiteral("请等待视频解析完成"));
    ImportToRoomRequest request{.videoUrl = source, .title = title, .tag = roomTag};
    request.editorEntries = Json::array({entryOf(source)});
    co_await importToRoom(context(), std::move(request));
}
