/*
 * Loads a title's episodes through its rule, searches an episode's page for its video and
 * publishes the address for a player. opened() starts the browser session and the loading;
 * loadEpisodes() then resumes the saved episode or starts the first, and both ways end in play().
 * play() and takeLink() share latest_, so a new choice cancels the search before it. Links are
 * compared as whole addresses from pageOf(), since episodePage_ holds that form.
 */
#include "app/sources/plugins/pages/anime_player_page.h"

#include "app/core/navigator.h"
#include "app/core/notices.h"
#include "app/sources/plugins/pages/direct_video_url.h"
#include "app/sources/plugins/plugin_manager.h"
#include "app/web_pages/video_sniff_session.h"
#include "platform/text/url_text.h"
#include "platform/web_view/media_address.h"

#include <QClipboard>
#include <QGuiApplication>

AnimePlayerPage::AnimePlayerPage() = default;
// Defined here because the header only declares VideoSniffSession, and unique_ptr needs the whole
// type to delete it.
AnimePlayerPage::~AnimePlayerPage() = default;

void AnimePlayerPage::opened() {
    sniffer_ = std::make_unique<VideoSniffSession>(app<Clock>());
    // Connected before prepareSniffer() runs, so that messages from the preparation can reach the
    // log too.
    connect(sniffer_.get(), &VideoSniffSession::messageAdded, this,
            [this](const QString& message) { addLog(QStringLiteral("💬 ") + message); });
    connect(sniffer_.get(), &VideoSniffSession::busyChanged, this, [this](bool isBusy) {
        addLog(isBusy ? QStringLiteral("🔄 开始解析视频...") : QStringLiteral("🔍 解析过程结束"));
    });
    // Neither task is awaited, so the episodes need not wait for the browser, and each task
    // catches its own Failure.
    prepareSniffer();
    loadEpisodes();
}

Task<> AnimePlayerPage::prepareSniffer() {
    try {
        co_await sniffer_->prepare();
        addLog(QStringLiteral("视频解析器初始化完成"));
    } catch (const Failure& failure) {
        // Each search tries again, and tells by itself.
        addLog(QStringLiteral("❌ ") + failure.message());
    }
}

Json AnimePlayerPage::record() const {
    const RulePlugin* rule = app<PluginManager>().findPlugin(pluginName_);
    return {{"title", title_},
            {"videoUrl", QStringLiteral("anime://%1?url=%2").arg(pluginName_, queryComponent(url_))},
            {"imageUrl", ""},
            {"description", ""},
            {"subtitle", rule ? rule->title() : pluginName_},
            {"sourceType", "anime"},
            {"pluginName", pluginName_},
            {"initialUrl", url_}};
}

Task<> AnimePlayerPage::loadEpisodes() {
    isLoading_ = true;
    setProblem({});
    addLog(QStringLiteral("开始加载 %1 的剧集信息").arg(title_));
    auto& plugins = app<PluginManager>();
    QString problem;
    bool isOneFilm = false;
    try {
        co_await plugins.ensureLoaded();
        // Only now the rule can say what people call it.
        watched_.open(record());
        const RulePlugin* rule = plugins.findPlugin(pluginName_);
        isOneFilm = rule && rule->noChapter;
        if (!rule) {
            problem = QStringLiteral("未找到插件: ") + pluginName_;
        } else if (isOneFilm) {
            addLog(QStringLiteral("插件 %1 设置了 noChapter=true，直接解析视频").arg(pluginName_));
            // A rule without chapters gets one line with one episode, whose link is the title's
            // own page, so the code that reads lines_ needs no special case.
            lines_ = {EpisodeLine{title_, {url_}, {QStringLiteral("正片")}}};
        } else {
            addLog(QStringLiteral("正在向插件 %1 请求数据...").arg(pluginName_));
            lines_ = co_await plugins.fetchLines(pluginName_, url_);
            addLog(QStringLiteral("获取到 %1 条线路数据").arg(lines_.size()));
        }
    } catch (const Failure& failure) {
        problem = QStringLiteral("加载剧集失败: ") + failure.message();
    }
    // lines_ is assigned only on success, so a failed reload leaves the earlier lines in place.
    // setProblem() emits changed, which announces isLoading_ as well.
    isLoading_ = false;
    emit linesChanged();
    setProblem(problem);
    if (!problem.isEmpty())
        co_return addLog(QStringLiteral("❌ ") + problem);
    for (const EpisodeLine& line : lines_)
        addLog(QStringLiteral("线路: %1, 集数: %2").arg(line.name).arg(line.episodeUrls.size()));
    // The film plays under the title, not under the name in its line, so videoTitle() does not
    // append an episode name.
    if (isOneFilm)
        play(url_, title_, watched_.savedPosition(pagesOf(line())));
    else if (!lines_.empty() && !restoreFromHistory())
        playEpisode(0);
}

bool AnimePlayerPage::restoreFromHistory() {
    QStringList pages;
    for (const EpisodeLine& each : lines_)
        pages += pagesOf(each);
    const Json place = watched_.savedPlace(pages);
    const QString page = textAt(place, "address");
    // All lines have the episode, and its page tells which one played. Old places know only the name, and
    // sites move their pages.
    const auto byPage = [&](const EpisodeLine& line) {
        // pagesOf() leaves empty entries for links it cannot complete; without this check an empty
        // saved page would match one of them.
        return page.isEmpty() ? -1 : pagesOf(line).indexOf(page);
    };
    const auto byName = [&](const EpisodeLine& line) {
        return line.episodeNames.indexOf(textAt(place, "currentEpisode"));
    };
    // episodeIn gives the episode's index in a line, or -1. The first line with a match is taken.
    const auto goOn = [&](const auto& episodeIn) {
        const auto found =
            std::ranges::find_if(lines_, [&](const EpisodeLine& line) { return episodeIn(line) >= 0; });
        if (found == lines_.end())
            return false;
        // line() follows lineIndex_, so the line is chosen before it is read. The index below
        // cannot be -1, as find_if has just accepted this line.
        chooseLine(int(found - lines_.begin()));
        const qsizetype episode = episodeIn(line());
        const QString name = line().episodeNames[episode];
        addLog(QStringLiteral("恢复历史记录: %1 · %2").arg(line().name, name));
        // The position is read as seconds and converts to milliseconds by itself: 90 becomes
        // 90000.
        play(line().episodeUrls[episode], name, std::chrono::seconds(intAt(place, "position")));
        return true;
    };
    return goOn(byPage) || goOn(byName);
}

void AnimePlayerPage::playEpisode(int index) {
    // Also stops the call for episode 0 of an empty line, where 0 >= 0.
    if (index >= line().episodeUrls.size())
        return;
    // Choosing the current episode again keeps its place; another one starts at 0.
    const milliseconds start = isCurrent(index) ? place() : 0ms;
    play(line().episodeUrls[index], line().episodeNames[index], start);
}

bool AnimePlayerPage::isCurrent(int episode) const {
    const QStringList pages = pagesOf(line());
    // With nothing played yet, the empty page would match episodes whose link could not be
    // completed.
    if (episodePage_.isEmpty())
        return false;
    return pages.contains(episodePage_) ? pages[episode] == episodePage_
                                        : line().episodeNames[episode] == episodeName_;
}

// Takes copies, because searchAgain() passes episodePage_ and episodeName_, which are overwritten
// here.
Task<> AnimePlayerPage::play(QString link, QString name, milliseconds start) {
    latest_.cancel();
    // Must be worked out before the lines below change what it reads. It is true for the same
    // episode when a video was shown, or when such a search is already running: searching again
    // twice keeps it true, although videoUrl_ is empty the second time. After a failed search it
    // is false.
    isGoingOn_ = name == episodeName_ && (isGoingOn() || !videoUrl_.isEmpty());
    isParsing_ = true;
    videoUrl_.clear();
    episodeName_ = name;
    startPosition_ = start;
    setProblem({});
    addLog(QStringLiteral("🔄 开始解析: ") + name);
    QString problem;
    try {
        episodePage_ = pageOf(link);
        // Comes before the search, so it is done even when no video is found.
        watched_.noteEpisode(name, episodePage_, start);
        addLog(QStringLiteral("🔍 使用通用解析器: ") + episodePage_);
        const Task<VideoSniffResult> searching = sniffer_->sniff(episodePage_);
        const VideoSniffResult found = co_await latest_(searching);
        const QString address = normalizeMediaUrl(found.url);
        addLog(QStringLiteral("✅ 发现链接: ") + address);
        addLog(QStringLiteral("🎬 使用该链接播放视频: ") + address);
        co_return showVideo(address);
    } catch (const VideoSourceParseTimeout&) {
        problem = QStringLiteral("解析视频资源超时，请切换到其他播放列表或视频源");
    } catch (const Failure& failure) {
        problem = failure.message();
    }
    // Reached only after a caught failure, as success returns through showVideo(). setProblem()
    // announces the flag together with the text.
    isParsing_ = false;
    setProblem(problem);
    addLog(QStringLiteral("❌ ") + problem);
}

QString AnimePlayerPage::pageOf(const QString& link) const {
    if (const RulePlugin* rule = app<PluginManager>().findPlugin(pluginName_))
        return rule->addressOf(link);
    // It was removed while the page was open. An address that is whole does without.
    if (urlOrigin(link).isEmpty())
        throw Failure(QStringLiteral("未找到插件: ") + pluginName_);
    return link;
}

// Keeps one entry for each link, in order, so that an index fits both episodeUrls and this list.
QStringList AnimePlayerPage::pagesOf(const EpisodeLine& line) const {
    QStringList pages;
    for (const QString& link : line.episodeUrls) {
        try {
            pages.append(pageOf(link));
        } catch (const Failure&) {
            // It stands in the list, and cannot be played.
            pages.append(QString());
        }
    }
    return pages;
}

void AnimePlayerPage::showVideo(const QString& address) {
    videoUrl_ = address;
    isParsing_ = false;
    emit changed();
}

const EpisodeLine& AnimePlayerPage::line() const {
    // Stands in when nothing is loaded or a reload brings too few lines for lineIndex_, so callers
    // still get a valid reference.
    static const EpisodeLine none;
    return lineIndex_ < int(lines_.size()) ? lines_[size_t(lineIndex_)] : none;
}

QVariantList AnimePlayerPage::lines() const {
    QVariantList lines;
    for (const EpisodeLine& line : lines_)
        lines.append(
            QVariantMap{{"index", lines.size()},
                        {"name", QStringLiteral("%1 · %2 集").arg(line.name).arg(line.episodeUrls.size())}});
    return lines;
}

void AnimePlayerPage::chooseLine(int index) {
    lineIndex_ = index;
    // status() names the line and is announced by changed, so both signals are needed.
    emit linesChanged();
    emit changed();
}

QStringList AnimePlayerPage::episodes() const { return line().episodeNames; }

QString AnimePlayerPage::status() const {
    return episodeName_.isEmpty() ? QStringLiteral("选择一集开始播放")
                                  : QStringLiteral("正在播放：%1 · %2").arg(episodeName_, line().name);
}

QString AnimePlayerPage::videoTitle() const {
    return episodeName_ == title_ ? title_ : title_ + QStringLiteral(" - ") + episodeName_;
}

AnimeEpisodes AnimePlayerPage::forRooms() {
    AnimeEpisodes anime{.title = title_, .currentPage = episodePage_, .currentVideo = videoUrl_};
    const QStringList pages = pagesOf(line());
    for (qsizetype index = 0; index < pages.size(); ++index) {
        anime.episodes.push_back({{"name", line().episodeNames[index]}, {"url", pages[index]}});
        if (pages[index] == episodePage_)
            anime.current = int(index);
    }
    // What plays may come from another line, which has the same episodes.
    if (anime.current < 0)
        anime.current = int(line().episodeNames.indexOf(episodeName_));
    // With an empty line, what plays becomes the one entry, under its video's address instead of a
    // page.
    if (anime.episodes.empty())
        anime.episodes.push_back({{"name", videoTitle()}, {"url", videoUrl_}});
    // Resolving a series may outlast the page; the QPointer then makes logging do nothing.
    anime.log = [page = QPointer(this)](const QString& line) {
        if (page)
            page->addLog(line);
    };
    return anime;
}

// Unlike importToRoom(), this does not wait for a video, because the room code searches the chosen
// episodes' pages itself.
void AnimePlayerPage::createRoom() { createRoomFromAnime(context(), forRooms()); }

void AnimePlayerPage::importToRoom() {
    if (videoUrl_.isEmpty())
        return app<Notices>().showWarningToast(QStringLiteral("请等待视频解析完成"));
    importAnimeToRoom(context(), forRooms());
}

void AnimePlayerPage::download() {
    // Checked here because forRooms() would put the playing video into an empty list as an
    // episode.
    if (line().episodeUrls.isEmpty())
        return app<Notices>().showSnackBar(QStringLiteral("当前线路没有可下载的集数"));
    // The line's name after '#' makes the source address differ between lines of one title that
    // have different names.
    app<Navigator>().show(QStringLiteral("DownloadEpisodePicker"),
                          {{"title", title_},
                           {"coverUrl", QString()},
                           {"sourceVideoUrl", url_ + '#' + line().name},
                           {"libraryRecord", jsonToVariant(record())},
                           {"episodes", jsonToVariant(forRooms().episodes)},
                           {"needsResolving", true}});
}

void AnimePlayerPage::addLog(const QString& message) { log_.add(app<Clock>().now(), message); }

void AnimePlayerPage::setProblem(const QString& problem) {
    problem_ = problem;
    emit changed();
}

void AnimePlayerPage::clearLog() {
    log_.clear();
    addLog(QStringLiteral("日志已清空"));
}

void AnimePlayerPage::copyLink(const QString& link) {
    QGuiApplication::clipboard()->setText(link);
    app<Notices>().showSnackBar(QStringLiteral("链接已复制到剪贴板"));
}

void AnimePlayerPage::openLog() {
    app<Navigator>().show(QStringLiteral("AnimeLogSheet"), {{"page", QVariant::fromValue(this)}});
}

Task<> AnimePlayerPage::takeLink(QString line) {
    const QString link = AnimeLog::linkIn(line);
    auto& notices = app<Notices>();
    if (link.isEmpty())
        co_return notices.showSnackBar(QStringLiteral("未在日志中找到链接"));
    QGuiApplication::clipboard()->setText(link);
    const bool wantsMore = co_await notices.showToastWithAction(QStringLiteral("已复制链接"),
                                                                SnackTone::success, QStringLiteral("分析"));
    if (!wantsMore)
        co_return;
    const QVariantMap arguments{{"page", QVariant::fromValue(this)},
                                {"link", link},
                                {"address", extractDirectVideoUrl(link).value_or(QString())}};
    const QVariant answer = co_await app<Navigator>().open("LinkAnalysisDialog", arguments);
    if (answer.toString().isEmpty())
        co_return;
    // A search still running could otherwise replace the chosen video when it ends. episodeName_
    // and episodePage_ stay, so the chosen address counts as the same episode.
    latest_.cancel();
    addLog(QStringLiteral("🎬 手动选择了提取的视频链接: ") + answer.toString());
    setProblem({});
    showVideo(answer.toString());
}
