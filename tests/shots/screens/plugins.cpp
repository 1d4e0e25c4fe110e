/*
 * Registers shots of the rule market, the rule editor, the anime player and the link parser. Pages
 * that need rules have two of them installed beforehand. The link shots put a text on the
 * clipboard and send the paste keys a little later, so the page reads it by its own way.
 */
#include "tests/shots/shots.h"

#include "app/core/app_config_provider.h"
#include "app/sources/plugins/plugin_manager.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QKeyEvent>
#include <QTimer>
#include <QWindow>

namespace {

// Blocks its caller until the installation is done, so the page opens with the rule in place.
void install(AppContext& context, const QString& name) {
    const Task<> installing = context.get<PluginManager>().installFromRepository(name);
    // Sleeps until an event comes instead of spinning. There is no time limit, unlike a wait with
    // a clock: a task that never finishes would hold the run here.
    while (!installing.isDone())
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
}

void someRules(AppContext& context) {
    // The editor and anime shots name hupan as their pluginName, so this one must be installed for
    // them.
    install(context, "hupan");
    install(context, "yingku");
}

/// As a person does once the page is there.
void pasteSoon(const char* text) {
    // The clipboard is filled at once and text is not used after that, so the delayed function
    // needs to capture nothing.
    QGuiApplication::clipboard()->setText(QString::fromUtf8(text));
    // A preparation must return before its page can take the keys, hence the delay of 200 ms.
    QTimer::singleShot(200, qApp, [] {
        // Press comes first, then release, as from a keyboard. value(0) gives null if there is no
        // window, and the key is then dropped. The events are made with new because postEvent
        // takes ownership of them.
        for (const auto type : {QEvent::KeyPress, QEvent::KeyRelease})
            if (QWindow* window = QGuiApplication::topLevelWindows().value(0))
                QCoreApplication::postEvent(window, new QKeyEvent(type, Qt::Key_V, Qt::ControlModifier));
    });
}

const ScreensOfFeature screens([]() -> std::vector<Shot> {
    // Turns the media address into that of the rule site: a base ending in /media/ then ends in
    // /rule-site/, and hupan/title/lake can be appended directly.
    const QString site = demoMedia("").replace("/media/", "/rule-site/");
    return {
        {.name = "rules", .page = "PluginMarketPage", .prepare = someRules},
        {.name = "rule-new", .page = "PluginEditorPage"},
        {.name = "rule",
         .page = "PluginEditorPage",
         .arguments = {{"pluginName", "hupan"}},
         .prepare = someRules},
        {.name = "anime",
         .page = "AnimePlayerPage",
         .arguments = {{"pluginName", "hupan"},
                       {"url", site + "hupan/title/lake"},
                       {"title", "湖边的一年 第二季"}},
         .prepare = someRules},
        {.name = "anime-unknown",
         .page = "AnimePlayerPage",
         .arguments = {{"pluginName", "gone"}, {"url", site + "gone/title/lake"}, {"title", "湖边的一年"}}},
        {.name = "links", .page = "LinkParsePage"},
        {.name = "links-found",
         .page = "LinkParsePage",
         .prepare =
             [](AppContext&) { pasteSoon("星空太美了 https://v.douyin.com/lake/ 复制此链接，打开看看"); }},
        {.name = "links-unknown",
         .page = "LinkParsePage",
         .prepare = [](AppContext&) { pasteSoon("https://www.films.example/lake"); }},
        {.name = "links-drive",
         .page = "LinkParsePage",
         .prepare = [](AppContext&) { pasteSoon("https://www.123pan.com/s/demo 提取码 k1v0"); }},
    };
});

} // namespace
