#include "app/sources/cms/hot_searches.h"

#include "app/core/app_config_provider.h"
#include "app/core/outside_host.h"
#include "platform/text/date_text.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

#include <QRandomGenerator>

namespace {

/// There are no public ones: our own service names them.
constexpr OutsideHost hotSearchHost{"hot_search", ""};
constexpr OutsideHost suggestionHost{"search_suggestions", ""};

const QString wordsKey = QStringLiteral("hot_search_cache");
const QString timeKey = QStringLiteral("hot_search_cache_time");

const QStringList& builtInWords() {
    static const QStringList words{
        "流浪地球2",  "满江红",       "独行月球",         "长津湖",      "你好,李焕英",    "战狼2",
        "红海行动",   "我和我的祖国", "西游记之大圣归来", "唐人街探案3", "哪吒之魔童降世", "八佰",
        "我不是药神", "攀登者",       "中国机长",         "烈日灼心",    "少年的你",       "沉默的真相",
        "悬崖之上",   "狙击手",       "人生大事",         "万里归途",    "无名",           "千与千寻",
        "你的名字",   "进击的巨人",   "鬼灭之刃",         "大鱼海棠",    "全职高手",       "陈情令",
        "隐秘的角落", "权力的游戏",   "怪奇物语"};
    return words;
}

/// Waits for the configuration that may name the host, but not for long.
Task<QString> hostKnown(AppContext& context, OutsideHost host) {
    co_await doneWithin(context.get<Clock>(), context.get<AppConfigProvider>().ensureInitialized(), 3s);
    co_return addressOf(context, host);
}

HttpRequest browserRequest(const QString& url, milliseconds timeout) {
    HttpRequest request{.url = url, .timeout = timeout, .maxBytes = 2'000'000};
    request.headers = {{"User-Agent", "Mozilla/5.0 (Windows NT 10.0; Win64; x64) AppleWebKit/537.36"}};
    return request;
}

} // namespace

Task<> HotSearches::load() {
    pick();
    const QString host = co_await hostKnown(page_.context(), hotSearchHost);
    if (host.isEmpty())
        co_return;
    const auto& preferences = page_.context().get<Preferences>();
    const auto savedAt = tryParseDateTime(preferences.text(timeKey).value_or(QString()));
    const QStringList saved = preferences.texts(wordsKey).value_or(QStringList());
    const QDateTime now = page_.context().get<Clock>().now();
    if (!saved.isEmpty())
        take(saved);
    if (saved.isEmpty() || !savedAt || !isRecent(*savedAt, now, 24h))
        co_await fetch();
}

void HotSearches::refresh() {
    pick();
    fetch();
}

Task<> HotSearches::fetch() {
    try {
        const QStringList words = co_await fetchHotSearches();
        if (words.isEmpty())
            co_return;
        auto& preferences = page_.context().get<Preferences>();
        preferences.set(wordsKey, Json(words));
        preferences.set(timeKey, page_.context().get<Clock>().now().toString(Qt::ISODateWithMs));
        take(words);
        logLine(QStringLiteral("从 API 获取热搜数据成功: %1 条").arg(words.size()));
    } catch (const Failure& failure) {
        logLine(QStringLiteral("从 API 获取热搜数据失败: ") + failure.message());
    }
}

Task<QStringList> HotSearches::fetchHotSearches() {
    const QString host = co_await hostKnown(page_.context(), hotSearchHost);
    if (host.isEmpty())
        co_return QStringList();
    HttpRequest request = browserRequest(host + "/x/api/hot_search", 10s);
    const HttpReply reply = co_await page_.context().get<HttpClient>().send(std::move(request));
    if (reply.status != 200)
        throw Failure(QStringLiteral("获取热搜失败: %1").arg(reply.status));
    const Json answer = reply.json().value_or(Json());
    const Json& list = listAt(objectAt(objectAt(objectAt(answer, "data"), "mapResult"), "0"), "listInfo");
    QStringList words;
    for (const Json& entry : list)
        if (const QString title = textAt(entry, "title").trimmed(); !title.isEmpty())
            words.append(title);
    co_return words;
}

void HotSearches::take(const QStringList& words) {
    if (words == words_)
        return;
    words_ = words;
    pick();
}

void HotSearches::pick() {
    QStringList words = words_.isEmpty() ? builtInWords() : words_;
    std::shuffle(words.begin(), words.end(), *QRandomGenerator::global());
    shown_ = words.mid(0, 3);
    emit changed();
}

Task<QStringList> fetchSuggestions(AppContext& context, QString text) {
    QStringList names;
    try {
        const QString host = co_await hostKnown(context, suggestionHost);
        if (host.isEmpty())
            co_return names;
        HttpRequest request = browserRequest(host + "/?if=mobile&key=" + queryComponent(text), 3s);
        const HttpReply reply = co_await context.get<HttpClient>().send(std::move(request));
        const Json answer = reply.status == 200 ? reply.json().value_or(Json()) : Json();
        if (textAt(answer, "code") != "A00000")
            co_return names;
        const Json& data = listAt(answer, "data");
        for (size_t index = 0; index < std::min<size_t>(data.size(), 10); ++index)
            if (const QString name = textAt(data[index], "name").trimmed(); !name.isEmpty() && name != text)
                names.append(name);
    } catch (const Failure& failure) {
        logLine(QStringLiteral("搜索推荐失败: ") + failure.message());
    }
    co_return names;
}
