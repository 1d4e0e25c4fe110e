// Opens the player on a file or address: kivora-player-demo FILE_OR_URL…
// Several are the episodes of one list.

#include "app/core/navigator.h"
#include "app/player/demo/demo_client.h"
#include "app/player/demo/player_shots.h"

#include <QCommandLineParser>
#include <QFileInfo>
#include <QGuiApplication>
#include <QQmlComponent>
#include <QQuickWindow>

#include <clocale>

namespace {

// A path that exists becomes absolute; other text, such as a web address, is passed on as it is.
QString playable(const QString& argument) {
    return QFileInfo::exists(argument) ? QFileInfo(argument).absoluteFilePath() : argument;
}

QVariantMap videoArguments(const QStringList& sources) {
    // The title is the name up to its last dot: "film.part1.mkv" gives "film.part1".
    QVariantMap video{{"title", QFileInfo(sources.first()).completeBaseName()},
                      {"videoUrl", playable(sources.first())}};
    // A single source gets no playlist entry at all. With several, the first is both the video
    // itself and the first episode.
    if (sources.size() > 1) {
        QVariantList episodes;
        for (const QString& source : sources)
            episodes << QVariantMap{{"name", QFileInfo(source).completeBaseName()},
                                    {"url", playable(source)}};
        video["playlist"] = episodes;
    }
    return video;
}

// The arguments are taken by value, since the coroutine goes on after the caller's temporaries are
// gone. The application quits once the task of the opened page ends.
Task<> playAndQuit(DemoClient* client, QVariantMap video) {
    const QVariantMap arguments{{"video", video}};
    co_await client->context.get<Navigator>().open("VanteloVideoPlayer", arguments);
    QCoreApplication::quit();
}

Task<> drawAndQuit(DemoClient* client, QQuickWindow* window, QString film, QString folder) {
    int result = 0;
    // Nobody awaits this task, so an exception has to be turned into a message and exit code 1
    // here.
    try {
        co_await drawPlayer(client, window, film, folder);
    } catch (const std::exception& error) {
        qCritical().noquote() << errorText(error);
        result = 1;
    }
    QCoreApplication::exit(result);
}

} // namespace

int main(int argc, char** argv) {
    // Qt Quick takes the graphics interface only before the first window is made.
    QQuickWindow::setGraphicsApi(QSGRendererInterface::OpenGL);
    QGuiApplication application(argc, argv);
    // This has to follow the construction of the application, because Qt may set the locale from
    // the environment there, and libmpv refuses to work with a numeric locale other than "C".
    std::setlocale(LC_NUMERIC, "C");
    QCommandLineParser options;
    options.addHelpOption();
    options.addOption({"shots", "Draw the player in its states into PNG files in this folder.", "folder"});
    options.addPositionalArgument("source", "Files or addresses to play.", "source...");
    options.process(application);
    const QStringList sources = options.positionalArguments();
    // showHelp() ends the process, so there is a first source from here on.
    if (sources.isEmpty())
        options.showHelp(1);

    DemoClient client;
    QQmlComponent component(&client.engine);
    component.setData(
        "import QtQuick\nimport Kivora.Ui\nAppWindow { root: Rectangle { color: Theme.surface } }", {});
    // Declared after the client, so the window is destroyed before the engine it was made by.
    const std::unique_ptr<QObject> window(component.create());
    if (!window) {
        qCritical().noquote() << component.errorString();
        return 1;
    }
    // Both tasks are started and left to themselves; they end the event loop below. For pictures
    // only the first source is used.
    if (options.isSet("shots"))
        drawAndQuit(&client, qobject_cast<QQuickWindow*>(window.get()), playable(sources.first()),
                    options.value("shots"));
    else
        playAndQuit(&client, videoArguments(sources));
    return QCoreApplication::exec();
}
