#include "engine/engine.h"
#include "app/entry/application.h"
#include "app/entry/embedded_view.h"
#include "app/startup/activation.h"
#include "app/startup/graphics_driver.h"
#include "app/startup/startup.h"
#include "platform/desktop_portal/desktop_portal.h"
#include "platform/host_channel/host_messenger.h"

#include <QIcon>
#include <QPointingDevice>
#include <QQuickWindow>
#include <QThreadPool>
#include <QtGui/private/qfontdatabase_p.h>
#include <qpa/qwindowsysteminterface.h>

#include <clocale>
#include <cstdio>
#include <cstdlib>
#include <string>

#ifdef Q_OS_WIN
#include <QAbstractEventDispatcher>
#include <qt_windows.h>
#endif

struct KivoraEngine {
    explicit KivoraEngine(const KivoraProject& project);

    QStringList applicationArguments() const;

    // The application object keeps references to the count and the list, and takes out what it understands.
    std::vector<std::string> texts;
    std::vector<char*> argumentList;
    int argumentCount;

    std::unique_ptr<Application> application;
    HostMessenger* messenger = nullptr;
    std::unique_ptr<EmbeddedView> view;
    std::unique_ptr<Startup> startup;
    int exitCode = 0;
};

namespace {
/// Under Wayland, where the system reports gestures, the only pointing device that Qt knows is a finger on a
/// touchpad. A finger has no buttons, so each click would count as one with any of them. Once there is a
/// mouse, they are taken for that one's.
void addMouse(QGuiApplication* application) {
    using Can = QInputDevice::Capability;
    if (QGuiApplication::platformName().startsWith(QLatin1String("wayland")))
        QWindowSystemInterface::registerInputDevice(
            new QPointingDevice(QStringLiteral("mouse"), 1, QInputDevice::DeviceType::Mouse,
                                QPointingDevice::PointerType::Generic,
                                Can::Position | Can::Hover | Can::Scroll, 1, 16, {}, {}, application));
}
} // namespace

KivoraEngine::KivoraEngine(const KivoraProject& project)
    : texts{"kivora"} {
    QQuickWindow::setGraphicsApi(QSGRendererInterface::OpenGL);
    // Most bindings run a few times; turning them into machine code takes longer than that.
    qputenv("QV4_JIT_CALL_THRESHOLD", "1000");
    // Small pictures share a texture, which costs its whole size from the first one on.
    qputenv("QSG_ATLAS_WIDTH", "1024");
    qputenv("QSG_ATLAS_HEIGHT", "512");
    // A small picture may claim to be huge, and some are kept in memory as a whole while they are read.
    qputenv("JPEGMEM", "512M");
    prepareGraphicsDriver();
    keepActivation();
    // Dialogs for files are then the person's own. Not as a variable: programs that the client opens would
    // take it over.
    if (!qEnvironmentVariableIsSet("QT_QPA_PLATFORMTHEME") && hasDesktopPortal())
        texts.insert(texts.end(), {"-platformtheme", "xdgdesktopportal"});
    texts.insert(texts.end(), project.arguments, project.arguments + project.argumentCount);
    for (std::string& text : texts)
        argumentList.push_back(text.data());
    argumentCount = int(argumentList.size());
    argumentList.push_back(nullptr);
    application = std::make_unique<Application>(argumentCount, argumentList.data());
    addMouse(application.get());
    // Some desktops show no other in their task bar.
    QGuiApplication::setWindowIcon(QIcon(QStringLiteral(":/qt/qml/Kivora/Ui/assets/icon/ic_launcher.png")));
    // Creating the application takes over the user's locale, and the video library reads numbers with a
    // point.
    std::setlocale(LC_NUMERIC, "C");
    messenger = new HostMessenger(application.get());
}

QStringList KivoraEngine::applicationArguments() const {
    QStringList arguments;
    for (int index = 1; index < argumentCount; ++index)
        arguments << QString::fromUtf8(argumentList[size_t(index)]);
    return arguments;
}

namespace {
// No exception may cross the C interface.
template <typename Result, typename Work> Result guarded(const char* step, Result failure, Work work) {
    try {
        return work();
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s: %s\n", step, error.what());
        return failure;
    }
}

KivoraEngine* create(const KivoraProject* project) {
    return guarded<KivoraEngine*>("create", nullptr, [&] { return new KivoraEngine(*project); });
}

void destroy(KivoraEngine* engine) {
    engine->startup.reset();
    // The application object would wait for ever for a worker that hangs on a device or in a library. All
    // that is to be kept has been stored by now.
    constexpr int patienceMs = 5000;
    if (!QThreadPool::globalInstance()->waitForDone(patienceMs))
        std::_Exit(engine->exitCode);
    delete engine;
}

int run(KivoraEngine* engine) {
    return guarded("run", 1, [&] {
        engine->startup = std::make_unique<Startup>(engine->applicationArguments());
        engine->exitCode = engine->application->exec();
        engine->startup.reset();
        return engine->exitCode;
    });
}

void* createView(KivoraEngine* engine, int32_t width, int32_t height) {
    return guarded<void*>("createView", nullptr, [&] {
        engine->view = std::make_unique<EmbeddedView>(width, height);
        engine->startup = std::make_unique<Startup>(engine->applicationArguments());
        return engine->view->nativeHandle();
    });
}

void onQuit(KivoraEngine* engine, void (*callback)(void* context), void* context) {
    engine->application->setQuitHandler([=] { callback(context); });
}

void onNextFrame(KivoraEngine* engine, void (*callback)(void* context), void* context) {
    if (engine->view)
        engine->view->onNextFrame([=] { callback(context); });
}

void forceRedraw(KivoraEngine* engine) {
    if (engine->view)
        engine->view->redraw();
}

void reloadSystemFonts(KivoraEngine*) { QFontDatabasePrivate::instance()->invalidate(); }

bool handleWindowMessage(KivoraEngine*, void* window, uint32_t message, uintptr_t wParam, intptr_t lParam,
                         intptr_t* result) {
#ifdef Q_OS_WIN
    MSG native{HWND(window), message, wParam, lParam, 0, {}};
    qintptr handled = 0;
    if (!QAbstractEventDispatcher::instance()->filterNativeEvent("windows_generic_MSG", &native, &handled))
        return false;
    *result = handled;
    return true;
#else
    // Only Windows sends such messages.
    Q_UNUSED(window)
    Q_UNUSED(message)
    Q_UNUSED(wParam)
    Q_UNUSED(lParam)
    Q_UNUSED(result)
    return false;
#endif
}

void setMessageHandler(KivoraEngine* engine, const char* channel, KivoraMessageHandler handler,
                       void* context) {
    engine->messenger->setHostHandler(channel, handler, context);
}

void sendMessage(KivoraEngine* engine, const char* channel, const char* message, size_t size) {
    emit engine->messenger->receivedFromHost(channel, std::string(message, size));
}
} // namespace

const KivoraEngineApi* kivoraEngineApi(uint32_t version) {
    static const KivoraEngineApi api{
        .create = create,
        .destroy = destroy,
        .run = run,
        .createView = createView,
        .onQuit = onQuit,
        .onNextFrame = onNextFrame,
        .forceRedraw = forceRedraw,
        .reloadSystemFonts = reloadSystemFonts,
        .handleWindowMessage = handleWindowMessage,
        .setMessageHandler = setMessageHandler,
        .sendMessage = sendMessage,
    };
    return version == KIVORA_ENGINE_VERSION ? &api : nullptr;
}
