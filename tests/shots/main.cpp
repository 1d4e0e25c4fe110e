/*
 * Goes through the wanted combinations of shot, language, theme and size with one client and saves
 * a settled picture of each, under a name made of these four. For each picture signIn() first
 * brings the session to the account that the shot asks for; then the look is set, older pages are
 * closed and the shot's own page is opened. The service and the two environment variables have to
 * be in place before the client starts, and one temporary profile serves the whole run.
 */
#include "app/core/auth_session.h"
#include "app/core/locale_notifier.h"
#include "app/core/navigator.h"
#include "app/settings/theme_provider.h"
#include "app/startup/startup.h"
#include "service/test_service.h"
#include "tests/shots/shots.h"
#include "tests/support/client_application.h"
#include "tests/support/wait_for.h"

#include <QDir>
#include <QQuickWindow>
#include <QTemporaryDir>

#include <cstdio>

/// Draws every screen of the real client with the demo data of the local service, in each theme, size and
/// language, into PNG files: kivora-shots FOLDER [part of a file's name…].

namespace {

struct Look {
    const char* name;
    AppThemeMode::Mode mode;
};
const Look looks[] = {{"light", AppThemeMode::Light}, {"dark", AppThemeMode::Dark}};
const QSize sizes[] = {{1280, 820}, {420, 820}};
const char* const locales[] = {"zh_CN", "en_US"};

/// Lets animations end and pictures arrive: until two pictures in a row are the same, or time is up.
QImage settledPicture(QQuickWindow& window) {
    // A null image at first, so the first round cannot match: it takes at least two rounds, about
    // 500 ms, and at most 12 × 250 ms, three seconds. A window that never rests is returned as it
    // looks by then.
    QImage last;
    for (int round = 0; round < 12; ++round) {
        QTimer pause;
        pause.setSingleShot(true);
        pause.start(250);
        waitUntil([&] { return !pause.isActive(); });
        const QImage now = window.grabWindow();
        if (now == last)
            break;
        last = now;
    }
    return last;
}

void signIn(QQuickWindow& window, AppContext& context, const Shot& screen) {
    auto& session = context.get<AuthSession>();
    waitUntil([&] { return session.isInitialised(); });
    // A session that already fits is kept, so shots of one account in a row sign in once. Another
    // account's session, or one that the shot must not have, is ended here, before the login
    // below.
    if (session.isSignedIn() && (!screen.isSignedIn || session.username() != screen.user))
        waitFor(session.logout());
    if (!screen.isSignedIn || session.isSignedIn())
        return;
    waitFor(session.login(screen.user, "kivora-demo"));
    // What the service wants to tell them first, one after the other, is in no picture.
    for (int news = 0; news < 3; ++news) {
        settledPicture(window);
        context.get<Navigator>().closeAll();
    }
}

} // namespace

int main(int argc, char** argv) {
    const TestService service({"--demo"});
    const QTemporaryDir profile;
    qputenv("KIVORA_API_ORIGIN", service.origin().toUtf8());
    qputenv("KIVORA_DATA_DIR", profile.path().toUtf8());

    ClientApplication application(argc, argv);
    const QDir folder(application.arguments().value(1, "."));
    const QStringList wanted = application.arguments().mid(2);
    folder.mkpath(".");

    Startup client({});
    AppContext& context = client.context();
    auto& navigator = context.get<Navigator>();
    for (const Shot& screen : shots())
        for (const char* locale : locales)
            for (const Look& look : looks)
                for (const QSize& size : sizes) {
                    // The shot "home" in dark, narrow and English becomes home-dark-420-en.png.
                    // The first arg() fills two places at once, the next two fill one each. The
                    // filter below looks for its words in this whole name, so "dark-420" works
                    // too.
                    const auto name = QStringLiteral("%1-%2-%3-%4.png")
                                          .arg(screen.name, look.name)
                                          .arg(size.width())
                                          .arg(QString(locale).left(2));
                    const auto isPart = [&name](const QString& part) { return name.contains(part); };
                    if (!wanted.isEmpty() && std::ranges::none_of(wanted, isPart))
                        continue;
                    signIn(*client.window(), context, screen);
                    context.get<LocaleNotifier>().setLocale(locale);
                    context.get<ThemeProvider>().setThemeMode(look.mode);
                    client.window()->resize(size);
                    // Has to come before prepare(), which may open a page itself; later it would
                    // close that page again.
                    navigator.closeAll();
                    if (screen.prepare)
                        screen.prepare(context);
                    if (!screen.page.isEmpty())
                        navigator.show(screen.page, screen.arguments);
                    if (!settledPicture(*client.window()).save(folder.filePath(name))) {
                        std::fprintf(stderr, "%s cannot be written\n", qPrintable(name));
                        return 1;
                    }
                }
    return 0;
}
