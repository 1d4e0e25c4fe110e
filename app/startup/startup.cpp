#include "app/startup/startup.h"

#include "app/core/core.h"
#include "app/core/crash_log_service.h"
#include "app/core/deep_link_router.h"
#include "app/core/locale_notifier.h"
#include "app/core/process_settings.h"
#include "app/settings/app_store_mode.h"
#include "app/settings/settings.h"
#include "app/startup/features.h"
#include "app/startup/root_certificates.h"
#include "app/ui/ui.h"
#include "platform/keystore/keystore.h"
#include "platform/single_instance/single_instance.h"
#include "platform/text/log.h"

#include <QGuiApplication>
#include <QLocale>
#include <QProcess>
#include <QQuickWindow>

namespace {

std::optional<QByteArray> systemKey() {
    const auto key = loadOrCreateKey("kivora");
    return key ? std::optional(QByteArray(reinterpret_cast<const char*>(key->data()), qsizetype(key->size())))
               : std::nullopt;
}

} // namespace

Startup::Startup(const QStringList& arguments) {
    sinceStart_.start();
    auto& settings = context_.adopt(ProcessSettings::fromEnvironment(arguments));
    settings.secretsKey = &systemKey;
    instance_ = std::make_unique<SingleInstance>(settings.dataFolder);
    if (instance_->handOver(arguments)) {
        logLine(QStringLiteral("已有一个实例在运行，链接已交给它"));
        QMetaObject::invokeMethod(qApp, &QCoreApplication::quit, Qt::QueuedConnection);
        return;
    }
    instance_->listen();
    connect(instance_.get(), &SingleInstance::started, this, &Startup::followArguments);

    logLine(QStringLiteral("当前应用环境: 生产环境"));
    context_.adopt<Clock>(std::make_unique<SystemClock>());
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
    followArguments(arguments);
}

Startup::~Startup() {
    setUnobservedErrorHandler({});
    engine_.reset();
    if (auto* pending = context_.find<PendingWork>())
        pending->finish();
    if (restartWanted_) {
        // The next one reads what this one has stored, so it starts last.
        connect(&context_, &QObject::destroyed, [arguments = QCoreApplication::arguments().mid(1)] {
            QProcess::startDetached(QCoreApplication::applicationFilePath(), arguments);
        });
        instance_.reset();
    }
}

void Startup::addErrorHooks() {
    auto& crashLog = context_.get<CrashLogService>();
    setUnobservedErrorHandler([&crashLog](const std::exception_ptr& error) {
        logLine(QStringLiteral("Zone错误: ") + errorText(error));
        crashLog.logError(QStringLiteral("Zone错误"), errorText(error));
    });
    engine_ = std::make_unique<QQmlApplicationEngine>();
    engine_->addImportPath(QStringLiteral("qrc:/qt/qml"));
    connect(engine_.get(), &QQmlEngine::warnings, &crashLog, [&crashLog](const QList<QQmlError>& errors) {
        for (const QQmlError& error : errors)
            crashLog.logError(QStringLiteral("Qt Quick错误"), error.toString());
    });
}

void Startup::showWindow() {
    engine_->load(QUrl(QStringLiteral("qrc:/qt/qml/Kivora/Shell/Main.qml")));
    if (!window())
        qFatal("The window could not be created");
    connect(
        window(), &QQuickWindow::frameSwapped, this,
        [this] { logLine(QStringLiteral("首帧用时 %1 毫秒").arg(sinceStart_.elapsed())); },
        Qt::ConnectionType(Qt::QueuedConnection | Qt::SingleShotConnection));
}

QQuickWindow* Startup::window() const {
    const QList<QObject*> roots = engine_ ? engine_->rootObjects() : QList<QObject*>();
    return roots.isEmpty() ? nullptr : qobject_cast<QQuickWindow*>(roots.first());
}

void Startup::followArguments(const QStringList& arguments) {
    if (window()->windowState() == Qt::WindowMinimized)
        window()->showNormal();
    window()->raise();
    window()->requestActivate();
    for (const QString& argument : arguments)
        if (argument.contains(QStringLiteral("://")))
            context_.get<DeepLinkRouter>().handleLink(argument);
}

void Startup::restart() {
    restartWanted_ = true;
    QCoreApplication::quit();
}
