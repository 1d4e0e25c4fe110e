/*
 * Starts the gallery in one of three ways: drawing pictures and quitting, running the frame test,
 * or showing the gallery window. Pictures win if both options are given. Options are read twice,
 * as some settings must be in place before the application exists.
 */
#include "app/ui/gallery/gallery_client.h"
#include "app/ui/gallery/gallery_shots.h"

#include <QCommandLineParser>
#include <QGuiApplication>
#include <QQmlComponent>
#include <QSurfaceFormat>

#include <clocale>

namespace {

int showWindow(GalleryClient& client, const QString& page, const QVariantMap& properties) {
    QQmlComponent component(&client.engine, QUrl("qrc:/qt/qml/Kivora/Gallery/" + page));
    if (component.isError()) {
        qCritical().noquote() << component.errorString();
        return 1;
    }
    // Owned here until the event loop ends, so the window goes before the engine that main holds.
    const std::unique_ptr<QObject> window(component.createWithInitialProperties(properties));
    return QCoreApplication::exec();
}

// Nobody awaits this task, so it catches failures itself and turns them into the exit code.
Task<> drawAndQuit(GalleryClient* client, QString folder, QString only) {
    int result = 0;
    try {
        co_await drawGallery(client, folder, only);
    } catch (const std::exception& error) {
        qCritical().noquote() << errorText(error);
        result = 1;
    }
    QCoreApplication::exit(result);
}

} // namespace

int main(int argc, char** argv) {
    QCommandLineParser options;
    options.addHelpOption();
    options.addOptions({{"shots", "Draw every section into PNG files in this folder.", "folder"},
                        {"only", "Only pictures whose name contains this text.", "text"},
                        {"frames", "Scroll a long list and print how long its frames took."}});
    QStringList arguments;
    for (int i = 0; i < argc; ++i)
        arguments << QString::fromLocal8Bit(argv[i]);
    // Only fills in the values. Wrong options and --help are dealt with by process(), which needs
    // the application.
    options.parse(arguments);

    // Pictures are taken at rest, and frames are not to wait for the screen.
    if (options.isSet("shots"))
        qputenv("KIVORA_REDUCED_MOTION", "1");
    if (options.isSet("frames")) {
        QSurfaceFormat format = QSurfaceFormat::defaultFormat();
        format.setSwapInterval(0);
        QSurfaceFormat::setDefaultFormat(format);
    }
    QGuiApplication application(argc, argv);
    // On Unix, Qt takes the locale from the environment when the application is created, and C
    // functions might then expect a decimal comma.
    std::setlocale(LC_NUMERIC, "C");
    options.process(application);

    GalleryClient client;
    // Qt.quit() in QML only emits this signal, and would do nothing without the connection.
    QObject::connect(&client.engine, &QQmlEngine::quit, &application, &QCoreApplication::quit);
    if (options.isSet("shots")) {
        // The drawing waits for signals that need the event loop below; drawAndQuit ends that
        // loop.
        drawAndQuit(&client, options.value("shots"), options.value("only"));
        return QCoreApplication::exec();
    }
    if (options.isSet("frames"))
        return showWindow(client, "FrameTest.qml", {});
    return showWindow(client, "Gallery.qml", {{"sections", GalleryClient::sections()}});
}
