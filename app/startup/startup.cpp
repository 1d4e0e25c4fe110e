#include "app/startup/startup.h"

#include "app/account/account_pages.h"
#include "app/account/sign_in.h"
#include "app/core/app_config_provider.h"
#include "app/core/auth_session.h"
#include "app/core/crash_log_service.h"
#include "app/core/deep_link_router.h"
#include "app/core/home_requests.h"
#include "app/core/notices.h"
#include "app/core/process_values.h"
#include "app/library/library.h"
#include "app/player/page/player_pages.h"
#include "app/settings/home_settings_provider.h"
#include "app/settings/home_values.h"
#include "app/settings/loading_animation_provider.h"
#include "app/settings/locale_notifier.h"
#include "app/settings/pages/settings_pages.h"
#include "app/settings/player_settings_provider.h"
#include "app/settings/theme_provider.h"
#include "app/shell/shell_pages.h"
#include "app/startup/root_certificates.h"
#include "app/ui/media/picture_store.h"
#include "app/ui/overlays/kit_views.h"
#include "app/ui/theme.h"
#include "app/ui/window/desktop_window.h"
#include "app/update/app_update.h"
#include "app/update/update_pages.h"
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
    instance_ = std::make_unique<SingleInstance>(settings.dataFolder);
    if (instance_->handOver(arguments)) {
        logLine(QStringLiteral("已有一个实例在运行，链接已交给它"));
        QMetaObject::invokeMethod(qApp, &QCoreApplication::quit, Qt::QueuedConnection);
        return;
    }
    instance_->listen();
    connect(instance_.get(), &SingleInstance::started, this, &Startup::followArguments);

    addProcessServices();
    addErrorHooks();
    addAppWideObjects();
    addPages();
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

void Startup::addProcessServices() {
    const auto& settings = context_.get<ProcessSettings>();
    auto& clock = context_.adopt<Clock>(std::make_unique<SystemClock>());
    auto& http = context_.add<HttpClient>(clock);
    installRootCertificateSupplement(http);
    auto& preferences = context_.add<Preferences>(settings.dataFolder + QStringLiteral("/preferences.json"));
    auto& secrets = context_.add<Secrets>(preferences, &systemKey);
    logLine(QStringLiteral("当前应用环境: 生产环境"));
    auto& values = context_.add<ProcessValues>(preferences, secrets);
    connect(&values, &ProcessValues::restartWanted, this, &Startup::restart);
    context_.add<CrashLogService>(clock, settings.dataFolder).init();
    values.loadBilibiliLogin();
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

void Startup::addAppWideObjects() {
    const auto& settings = context_.get<ProcessSettings>();
    auto& clock = context_.get<Clock>();
    auto& http = context_.get<HttpClient>();
    auto& preferences = context_.get<Preferences>();
    auto& api = context_.add<ApiClient>(http, clock, settings.apiOrigin);
    context_.add<PictureStore>(http, settings.dataFolder + QStringLiteral("/cache/pictures"));
    context_.add<DesktopWindow>(clock, preferences);
    auto& navigator = context_.add<Navigator>(clock);
    auto& notices = context_.add<Notices>(clock, navigator);

    auto& session = context_.add<AuthSession>(api, http, preferences, context_.get<Secrets>(),
                                              context_.add<PendingWork>());
    session.loadFromPreferences();
    connect(&session, &AuthSession::signedOut, &navigator, &Navigator::closeAll);
    const auto& theme = context_.add<Theme>(context_.add<ThemeProvider>(clock, preferences));
    // For texts that set only a size or a weight of their own.
    QFont font = QGuiApplication::font();
    font.setFamilies(theme.bodyMedium().families());
    QGuiApplication::setFont(font);
    auto& config = context_.add<AppConfigProvider>(api, clock, preferences);
    context_.add<HomeSettingsProvider>(preferences, config);
    context_.add<HomeValues>(preferences);
    context_.add<HomeRequests>();
    context_.add<PlayerSettingsProvider>(preferences, context_.get<Secrets>());
    context_.add<LoadingAnimationProvider>(preferences);
    context_.add<SignIn>(session, config, navigator, clock, preferences);
    context_.add<LocaleNotifier>(preferences).load(QLocale::system().name());

    context_.add<DeepLinkRouter>(api, session, navigator, notices);
    auto& installer = context_.add<UpdateInstaller>(http, clock, preferences, settings.dataFolder);
    context_.add<AppUpdate>(api, preferences, navigator, installer);
    addLibrary(context_);
    context_.serve(*engine_);
}

void Startup::addPages() {
    auto& navigator = context_.get<Navigator>();
    addKitViews(navigator);
    addAccountPages(navigator);
    addUpdatePages(navigator);
    addPlayerPages(navigator);
    addShellPages(navigator);
    addSettingsPages(navigator);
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
