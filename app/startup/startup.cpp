#include "app/startup/startup.h"

#include "app/core/core.h"
#include "app/core/crash_log_service.h"
#include "app/core/deep_link_router.h"
#include "app/core/locale_notifier.h"
#include "app/core/process_settings.h"
#include "app/core/quit_client.h"
#include "app/core/unhandled_errors.h"
#include "app/settings/app_store_mode.h"
#include "app/settings/settings.h"
#include "app/startup/activation.h"
#include "app/startup/end_request.h"
#include "app/startup/features.h"
#include "app/startup/graphics_driver.h"
#include "app/startup/root_certificates.h"
#include "app/ui/theme.h"
#include "app/ui/ui.h"
#include "platform/curl/curl_library.h"
#include "platform/keystore/keystore.h"
#include "platform/single_instance/single_instance.h"
#include "platform/text/log.h"

#include <QGuiApplication>
#include <QLibrary>
#include <QLocale>
#include <QProcess>
#include <QQmlComponent>
#include <QQuickWindow>
#include <QThreadPool>

namespace {

const QUrl mainWindow(QStringLiteral("qrc:/qt/qml/Kivora/Shell/Main.qml"));

/// What most starts show.
const QUrl firstViews[] = {mainWindow, QUrl(QStringLiteral("qrc:/qt/qml/Kivora/Shell/HomeShellPageView.qml")),
                           QUrl(QStringLiteral("qrc:/qt/qml/Kivora/RoomLobby/RoomLobbyPageView.qml"))};

std::optional<QByteArray> systemKey(const std::shared_future<void>& windowIsOpen) {
    // Else a question for the person's password would open first, and lie behind the window.
    const auto key = loadOrCreateKey("kivora", [windowIsOpen] { windowIsOpen.wait_for(10s); });
    return key ? std::optional(QByteArray(reinterpret_cast<const char*>(key->data()), qsizetype(key->size())))
               : std::nullopt;
}

/// Those of the modules below: the engine would load one after the other.
void loadModuleLibraries() {
    for (const char* name : {"Qt6QuickTemplates2", "Qt6QmlWorkerScript", "Qt6QuickLayouts"})
        QLibrary(name, 6).load();
}

} // namespace

Startup::Startup(const QStringList& arguments) {
    sinceStart_.start();
    auto& settings = context_.adopt(ProcessSettings::fromEnvironment(arguments));
    settings.secretsKey = [isOpen = windowIsOpen_.get_future().share()] { return systemKey(isOpen); };
    instance_ = std::make_unique<SingleInstance>(settings.dataFolder);
    const QStringList wishes = arguments + QStringList(activationArgument());
    if (!instance_->start(wishes)) {
        logLine(QStringLiteral("已有一个实例在运行，链接已交给它"));
        endWithoutWindow();
        quitClient();
        return;
    }
    connect(instance_.get(), &SingleInstance::started, this, &Startup::followArguments);
    createEngine();
    const std::jthread fonts(&Theme::findFonts);

    logLine(QStringLiteral("当前应用环境: 生产环境"));
    auto& clock = context_.adopt<Clock>(std::make_unique<SystemClock>());
    // Before, it would hold up the picture, and no answer could be shown. A window may stay covered, though.
    loadCurlAfter(doneWithin(clock, firstPicture_.task(), 1s));
    addCore(context_);
    installRootCertificateSupplement(context_.get<HttpClient>());
    context_.get<CrashLogService>().init();
    addErrorHooks();
    context_.get<AuthSession>().loadFromPreferences();
    context_.get<LocaleNotifier>().load(QLocale::system().name());

    addSettings(context_);
    addUi(context_);
    addFeatures(context_);
    connect(&context_.get<AppStoreMode>(), &AppStoreMode::restartWanted, this, &Startup::restart);
    context_.serve(*engine_);
    showWindow();
    quitWhenAskedToEnd(this);
    followArguments(wishes);
}

Startup::~Startup() {
    instance_->stopListening();
    engine_.reset();
    if (auto* pending = context_.find<PendingWork>())
        pending->finish();
    // The next one waits until this one has stored everything and is gone.
    if (restartWanted_)
        QProcess::startDetached(QCoreApplication::applicationFilePath(),
                                QCoreApplication::arguments().mid(1));
}

void Startup::createEngine() {
    // While the graphics driver is being loaded, no library can be, and a thread that needs something of its
    // own for the first time has to wait. So what the first page takes comes before: these modules, objects,
    // animations.
    std::promise<void> modulesAreThere;
    graphicsDriver_ = loadGraphicsDriver(modulesAreThere.get_future());
    const std::jthread libraries(&loadModuleLibraries);
    engine_ = std::make_unique<QQmlApplicationEngine>();
    engine_->addImportPath(QStringLiteral("qrc:/qt/qml"));
    QQmlComponent first(engine_.get());
    first.setData(
        "import QtQuick\nimport QtQuick.Layouts\nimport QtQuick.Templates\nPauseAnimation { running: true }",
        {});
    delete first.create();
    // The driver and the pages go on while the rest of the client is put together.
    modulesAreThere.set_value();
    for (const QUrl& view : firstViews)
        new QQmlComponent(engine_.get(), view, QQmlComponent::Asynchronous, engine_.get());
}

void Startup::addErrorHooks() {
    auto& crashLog = context_.get<CrashLogService>();
    context_.add<UnhandledErrors>(crashLog);
    connect(engine_.get(), &QQmlEngine::warnings, &crashLog, [&crashLog](const QList<QQmlError>& errors) {
        for (const QQmlError& error : errors)
            crashLog.logError(QStringLiteral("Qt Quick错误"), error.toString());
    });
}

void Startup::showWindow() {
    engine_->load(mainWindow);
    if (!window())
        qFatal("The window could not be created");
    if (qEnvironmentVariable("QT_QUICK_BACKEND") == QLatin1String("software"))
        context_.get<Notices>().showErrorToast(context_.get<LocaleNotifier>().text(
            QStringLiteral("这台电脑没有可用的 OpenGL，影片只有声音"),
            QStringLiteral("This computer has no OpenGL: films have sound only")));
    else
        // All but the films can be drawn without it, if that is chosen before the first window.
        connect(window(), &QQuickWindow::sceneGraphError, this, [this] {
            qputenv("QT_QUICK_BACKEND", "software");
            restart();
        });
    // While the picture is drawn this thread has to wait anyway, and nobody else needs a library.
    connect(
        window(), &QQuickWindow::beforeSynchronizing, window(),
        [] { QThreadPool::globalInstance()->start(&loadCurl); },
        Qt::ConnectionType(Qt::DirectConnection | Qt::SingleShotConnection));
    connect(
        window(), &QQuickWindow::frameSwapped, this, [this] { firstPicture_.complete(); },
        Qt::SingleShotConnection);
    // On the drawing thread, or it would be told only once this one has time.
    connect(
        window(), &QQuickWindow::frameSwapped, window(),
        [this, start = sinceStart_] {
            windowIsOpen_.set_value();
            logLine(QStringLiteral("首帧用时 %1 毫秒").arg(start.elapsed()));
        },
        Qt::ConnectionType(Qt::DirectConnection | Qt::SingleShotConnection));
}

QQuickWindow* Startup::window() const {
    const QList<QObject*> roots = engine_ ? engine_->rootObjects() : QList<QObject*>();
    return roots.isEmpty() ? nullptr : qobject_cast<QQuickWindow*>(roots.first());
}

void Startup::followArguments(const QStringList& arguments) {
    bringToFront(*window(), arguments);
    for (const QString& argument : arguments)
        if (argument.contains(QStringLiteral("://")))
            context_.get<DeepLinkRouter>().handleLink(argument);
}

void Startup::restart() {
    restartWanted_ = true;
    quitClient();
}
