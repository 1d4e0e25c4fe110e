/*
 * Registers shots of the network drive pages: parsing, accounts, shares, the player and the
 * search. Pages that talk to a drive first wait for the app's configuration, and withAccounts adds
 * a saved account and a parse history on top of that. The sheets for a film, its qualities and a
 * found share are fed with records built here, without asking a drive.
 */
#include "tests/shots/shots.h"

#include "app/core/app_config_provider.h"
#include "app/core/navigator.h"
#include "app/sources/netdisk/drive_credentials.h"
#include "app/sources/netdisk/pan_search.h"
#include "app/sources/netdisk/parse_history.h"
#include "app/sources/netdisk/share_files.h"

#include <QElapsedTimer>

namespace {

// Differs from wrongShare in host and passcode; each belongs to the page of its own drive in the
// list below.
const QVariantMap share{{"link", "https://www.123pan.com/s/demo"}, {"passcode", "k1v0"}};
const QVariantMap wrongShare{{"link", "https://115cdn.com/s/demo"}, {"passcode", "nope"}};

/// The stand-ins of the drives are known once the configuration has come.
void configured(AppContext& context) {
    QElapsedTimer waiting;
    waiting.start();
    // The task is kept in a local variable because the loop has to ask it whether it is done.
    const Task<bool> fetching = context.get<AppConfigProvider>().ensureInitialized();
    // Processes events while waiting, so that the answer can arrive at all. After 5000 ms it goes
    // on without an error, whether or not the configuration has come.
    while (!fetching.isDone() && waiting.elapsed() < 5000)
        QCoreApplication::processEvents(QEventLoop::AllEvents, 50);
}

void withAccounts(AppContext& context) {
    // Comes first, so that the configuration has had its chance to load before an account is
    // saved.
    configured(context);
    context.get<DriveCredentials>().saveAccount("pan123", {"xiaoyu", "kivora-demo"});
    // Taken once, so both entries count from the same moment: one lies a day back, the other 300
    // seconds, which is five minutes. Relative times keep the entries equally old whenever the
    // shots are taken.
    const QDateTime now = QDateTime::currentDateTime();
    // A short-lived object over the shared preferences; what it adds has to outlast it there for
    // the page to find it.
    const NetdiskParseHistoryStore history(context.get<Preferences>(), context.get<AuthSession>());
    history.add({"https://cloud.189.cn/t/AbC123", "", "tianyi", now.addDays(-1)});
    history.add({"https://www.123pan.com/s/demo-films", "k1v0", "pan123", now.addSecs(-300)});
}

QVariantMap film() {
    ShareFileEntry file;
    file.fileId = "1";
    file.fileName = QStringLiteral("湖边的夜晚.2023.1080p.mkv");
    // In bytes, 2.2 times 1024 to the power of 3, rounded up, so it reads as 2.2 GB when counted
    // in steps of 1024.
    file.size = 2'362'232'013;
    NetdiskPlaySource source;
    source.url = demoMedia("lake.mp4");
    // The first variant has the very address of the source, which marks it as the one being
    // played. The second adds ?q=720 to it and so stays distinct.
    source.variants = {{QStringLiteral("原画"), source.url, 0, {}}, {"720P", source.url + "?q=720", 720, {}}};
    return {
        {"drive", "pan123"}, {"file", QVariant::fromValue(file)}, {"source", QVariant::fromValue(source)}};
}

QVariantMap qualities() {
    // Unpacks the source that film() has wrapped, so the quality sheet and the player show the
    // same variants.
    const auto source = film()["source"].value<NetdiskPlaySource>();
    QVariantList variants;
    // Each variant is wrapped by itself, because the sheet is given a QVariantList and not the
    // typed list.
    for (const NetdiskPlayVariant& variant : source.variants)
        variants.append(QVariant::fromValue(variant));
    // Equal to the address of the first variant, so the sheet can tell which one is playing.
    return {{"variants", variants}, {"playingUrl", source.url}};
}

QVariantMap foundShare() {
    PanSearchItem item;
    // Long on purpose of the layout: the title carries season, episode count, resolution and
    // language in one line.
    item.title = QStringLiteral("雪国特快 第1季 全12集 1080P 国语中字 导演剪辑版");
    item.url = "https://www.123pan.com/s/demo";
    item.sizeText = "12.6GB";
    item.views = 3490;
    item.updateTime = "2026-12-24";
    return {{"item", QVariant::fromValue(item)}};
}

// The records are built when this function runs, not when the program loads its globals, so
// demoMedia() is not called any earlier than that.
const ScreensOfFeature screens([]() -> std::vector<Shot> {
    return {
        {.name = "netdisk-parse", .page = "NetdiskParsePage", .prepare = withAccounts},
        {.name = "netdisk-accounts", .page = "NetdiskAccountsPage", .prepare = withAccounts},
        {.name = "netdisk-share", .page = "Pan123SharePage", .arguments = share, .prepare = configured},
        {.name = "netdisk-refused",
         .page = "Pan115SharePage",
         .arguments = wrongShare,
         .prepare = configured},
        {.name = "netdisk-film", .page = "ShareFilePlayerPage", .arguments = film()},
        {.name = "netdisk-qualities", .page = "ShareQualitySheet", .arguments = qualities()},
        {.name = "netdisk-found", .page = "ShareResultSheet", .arguments = foundShare()},
        {.name = "netdisk-credentials", .page = "DriveCredentialsSheet", .arguments = {{"drive", "tianyi"}}},
        {.name = "netdisk-115-login", .page = "Pan115LoginPage", .prepare = configured},
        {.name = "netdisk-search", .page = "PanSearchPage", .prepare = configured},
    };
});

} // namespace
