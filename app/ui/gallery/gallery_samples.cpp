/*
 * Makes up the content of four lists: two with items, one empty and one that fails. Each page
 * function is a coroutine that finishes without waiting, and the constructor pairs it with keyOf.
 * say() puts single messages into a list whose pages are made here too.
 */
#include "app/ui/gallery/gallery_samples.h"

namespace {

using Items = PagedList<QVariantMap>;

// The ids stay distinct because pages build them from page number and index, and say() from a
// counter with a prefix of its own.
QString keyOf(const QVariantMap& item) { return item.value("id").toString(); }

Task<Items::Page> filmPage(int page) {
    static const QStringList names{"千与千寻", "夏日大作战",     "深海",       "你好，李焕英",
                                   "流浪地球", "周末纪录片之夜", "长安三万里", "大鱼海棠"};
    Items::Page result;
    // The remainders mix the cases: items 0, 3 and 6 have a score, 1 and 5 are partly watched, 3
    // and 7 lack a cover.
    for (int i = 0; i < names.size(); ++i)
        result.items.push_back({{"id", QStringLiteral("%1-%2").arg(page).arg(i)},
                                {"name", names[i]},
                                {"year", QString::number(2009 + i)},
                                {"score", i % 3 ? QString() : QString::number(8.1 + i / 10.0)},
                                {"watched", i % 4 == 1 ? 0.6 : 0.0},
                                {"hasCover", i % 4 != 3}});
    result.isLast = page == 3;
    co_return result;
}

Task<Items::Page> messagePage(int page) {
    static const QStringList lines{
        "开始了吗？",       "马上，我去拿爆米花",
        "这一集太好哭了 😭", "第 12 分钟那句台词你们听清了吗？我倒回去听了三遍还是没明白他在说什么。",
        "暂停一下！",       "好的"};
    Items::Page result;
    for (int i = 0; i < 12; ++i)
        result.items.push_back({{"id", QStringLiteral("old-%1-%2").arg(page).arg(i)},
                                {"name", i % 3 ? "小雨" : "阿哲"},
                                {"text", lines[i % lines.size()]}});
    result.isLast = page == 4;
    co_return result;
}

Task<Items::Page> emptyPage(int) { co_return Items::Page{{}, true}; }

Task<Items::Page> failedPage(int) {
    throw Failure(QStringLiteral("无法连接到服务器，请检查网络"));
    // Never reached, but co_return makes this a coroutine: the failure goes to the task's promise
    // and not straight to the caller.
    co_return Items::Page{};
}

} // namespace

GallerySamples::GallerySamples()
    : films_(filmPage, keyOf)
    , nothing_(emptyPage, keyOf)
    , failing_(failedPage, keyOf)
    , messages_(messagePage, keyOf) {}

void GallerySamples::say(const QString& text) {
    messages_.put({{"id", QStringLiteral("new-%1").arg(said_++)}, {"name", "阿哲"}, {"text", text}});
}
