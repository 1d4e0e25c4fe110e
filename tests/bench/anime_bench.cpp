/*
 * Times two pages of the client against a service of its own and prints the figures. For the
 * schedule, a made-up season is written into the client's data folder before the page is told to
 * open it. For the search, one rule is installed from the repository and copied under other names,
 * some of them pointing to a port that does not answer. Single frames are measured by worked(),
 * whole waits by the clock.
 */
#include "app/core/app_config_provider.h"
#include "app/core/process_settings.h"
#include "app/sources/bangumi/bangumi_schedule_page.h"
#include "app/sources/bangumi/bangumi_texts.h"
#include "app/sources/plugins/plugin_manager.h"
#include "app/sources/video_search/video_search_page.h"
#include "platform/saved_file/saved_file.h"
#include "tests/support/frame_time.h"
#include "tests/support/measuring.h"

#include <QElapsedTimer>
#include <QGuiApplication>
#include <QTcpServer>

#include <clocale>

/// A season of 300 titles, and a search in 50 rule sources of which ten are dead.

namespace {

/// Another season for each run, since the first is kept.
QString nextSeason() {
    // Counted up before it is used, so the current season is left out. In May the first call takes
    // a day in February, the second one in November.
    static int quarters = 0;
    return seasonKeyOf(QDate::currentDate().addMonths(-3 * ++quarters));
}

// Writes a season as the client's own copy, stamped with the present moment. This has to be done
// before the season is chosen.
void keepSeason(const Viewer& viewer, const QString& key, int titles) {
    BangumiCalendar calendar;
    calendar.season.key = key;
    // The seven days have to exist first, since titles are put into them by index. With no titles
    // they stay empty.
    for (int weekday = 1; weekday <= 7; ++weekday)
        calendar.days.push_back({weekday, {}, {}});
    for (int number = 0; number < titles; ++number) {
        BangumiSubject subject;
        subject.id = number + 1;
        subject.nameCn = QStringLiteral("番剧 %1").arg(number);
        subject.summary = QStringLiteral("一座小城里重新相遇的故事。").repeated(20);
        // Spreads the values without chance, so that runs are alike: the first goes from 6.0 to
        // 8.9, the second stays below 9000. Title 2 gets 6.2 and 15838 % 9000 = 6838.
        subject.rating = {6 + number % 30 / 10.0, number * 7919 % 9000, number};
        calendar.days[size_t(number % 7)].items.push_back(subject);
    }
    const QString folder = viewer.context().get<ProcessSettings>().dataFolder + "/bangumi_v2";
    QDir().mkpath(folder);
    const Json entry{{"saved_at", QDateTime::currentDateTime().toString(Qt::ISODateWithMs)},
                     {"data", calendar.toJson()}};
    saveFile(folder + "/calendar_" + key + ".json", jsonBytes(entry));
}

// Looked up anew on each call; null until the page has been built, which measureSchedule() waits
// for.
BangumiSchedulePage* schedule(const Viewer& viewer) {
    return findIn<BangumiSchedulePage>(viewer.window()->contentItem());
}

/// From the choice of a season until its titles are on screen.
void openSeason(const Viewer& viewer, const char* what, int titles) {
    const QString key = nextSeason();
    keepSeason(viewer, key, titles);
    schedule(viewer)->chooseSeason();
    // Lets the choice of seasons finish opening, so that its own work is not in the figure.
    runFor(600);
    QElapsedTimer time;
    time.start();
    // Closing the choice with a key as its result stands for a person's click. The clock starts
    // just before it.
    viewer.context().get<Navigator>().top()->close(key);
    waitUntil(
        [&] { return schedule(viewer)->loading()->isThere() && !schedule(viewer)->loading()->isLoading(); });
    nextFrame(viewer);
    print(what, double(time.nsecsElapsed()) / 1e6);
    runFor(600);
}

void measureSchedule(const Viewer& viewer) {
    viewer.context().get<Navigator>().show("BangumiSchedulePage");
    waitUntil([&] { return schedule(viewer) && schedule(viewer)->loading()->isThere(); });
    runFor(600);
    // Shows what the change of season costs by itself; the figure for 300 titles is to be read
    // against it.
    openSeason(viewer, "schedule: a season without titles", 0);
    openSeason(viewer, "schedule: a season of 300, from its copy", 300);
    std::vector<double> times;
    for (int weekday = 1; weekday <= 7; ++weekday) {
        const double start = worked();
        schedule(viewer)->selectDay(weekday);
        nextFrame(viewer);
        times.push_back(worked() - start);
    }
    // The longest of the seven.
    print("schedule: another day", percentile(times, 1));
    viewer.context().get<Navigator>().closeAll();
    runFor(600);
}

// The rule from the repository is itself the first good one, so the loop begins at 1. With 40 good
// and 10 dead, 1 to 39 are good copies and 40 to 49 dead ones, 50 rules together.
void addRules(const Viewer& viewer, int good, quint16 deadPort, int dead) {
    auto& plugins = viewer.context().get<PluginManager>();
    waitFor(plugins.installFromRepository("hupan"));
    const RulePlugin pattern = *plugins.findPlugin("hupan");
    for (int number = 1; number < good + dead; ++number) {
        RulePlugin rule = pattern;
        rule.name = rule.displayName = QStringLiteral("site %1").arg(number);
        if (number >= good)
            rule.searchURL = QStringLiteral("http://127.0.0.1:%1/?wd=@keyword").arg(deadPort);
        waitFor(plugins.addPlugin(rule));
    }
}

void measureSearch(const Viewer& viewer, TestService& service) {
    // Accepts connections but nothing here reads or answers them, so a search there hangs instead
    // of being refused at once. It has to stay until the measuring is over.
    QTcpServer silence;
    silence.listen(QHostAddress::LocalHost);
    addRules(viewer, 40, silence.serverPort(), 10);
    viewer.context().get<Navigator>().show("VideoSearchPage");
    runFor(600);
    // One after the other.
    for (int number = 0; number < 40; ++number)
        service.breakNext({.path = "/rule-site", .delayMs = 25 * number});
    auto* page = findIn<VideoSearchPage>(viewer.window()->contentItem());
    QElapsedTimer time;
    time.start();
    page->search(QStringLiteral("湖边四季"));
    waitUntil([page] { return page->rules()->count() > 0; });
    nextFrame(viewer);
    print("search: first results of 50 sites", double(time.nsecsElapsed()) / 1e6);
    std::vector<double> frames;
    // Three results from each of the 40 good sites. The dead ones bring none, so the loop does not
    // wait for them.
    while (page->rules()->count() < 3 * 40) {
        const double start = worked();
        nextFrame(viewer);
        frames.push_back(worked() - start);
    }
    print("search: all results", double(time.nsecsElapsed()) / 1e6);
    print("search: the longest frame meanwhile", percentile(frames, 1));
    viewer.context().get<Navigator>().closeAll();
}

} // namespace

int main(int argc, char** argv) {
    // Has to come before the first window is made.
    QQuickWindow::setGraphicsApi(QSGRendererInterface::OpenGL);
    const QGuiApplication application(argc, argv);
    // After the application, which takes over the locale of the environment. Otherwise C functions
    // might write and expect a decimal comma.
    std::setlocale(LC_NUMERIC, "C");
    TestService service({"--demo"});
    const Viewer viewer(service, "demo");
    waitFor(viewer.context().get<AppConfigProvider>().ensureInitialized());
    measureSchedule(viewer);
    measureSearch(viewer, service);
    return 0;
}
