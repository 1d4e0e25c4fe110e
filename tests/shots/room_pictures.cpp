#include "app/room/session/room_state.h"
#include "app/settings/theme_provider.h"
#include "tests/support/room_viewer.h"

#include <QDir>
#include <QGuiApplication>

#include <clocale>

/// Draws the demo's room with two people in it, in each of its arrangements, into PNG files:
/// kivora-room-pictures FOLDER.

int main(int argc, char** argv) {
    QCoreApplication::setAttribute(Qt::AA_ShareOpenGLContexts);
    QQuickWindow::setGraphicsApi(QSGRendererInterface::OpenGL);
    QGuiApplication application(argc, argv);
    std::setlocale(LC_NUMERIC, "C");
    const QDir folder(application.arguments().value(1, "."));
    folder.mkpath(".");

    TestService service({"--demo"});
    Viewer owner(service, "demo");
    Viewer member(service, "xiaoyu");
    owner.enter("520520");
    member.enter("520520");
    waitUntil([&] { return owner.isReady() && member.isReady(); });

    const auto draw = [&](const Viewer& viewer, const char* name, QSize size) {
        viewer.window()->resize(size);
        waitUntil([] { return false; }, 2500);
        viewer.window()->grabWindow().save(folder.filePath(QString("room-%1.png").arg(name)));
    };
    for (const auto mode : {AppThemeMode::Light, AppThemeMode::Dark}) {
        const bool isDark = mode == AppThemeMode::Dark;
        member.context().get<ThemeProvider>().setThemeMode(mode);
        draw(member, isDark ? "beside-dark" : "beside-light", {1280, 820});
        draw(member, isDark ? "above-dark" : "above-light", {420, 820});
    }
    draw(member, "film", {1100, 560});
    member.picture()->openChatFromBar();
    draw(member, "film-chat", {1100, 560});
    return 0;
}
