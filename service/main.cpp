#include "service/accounts/accounts.h"
#include "service/announcements.h"
#include "service/configuration.h"
#include "service/inbox.h"
#include "service/media.h"
#include "service/test_controls.h"

#include <QCommandLineParser>
#include <QCoreApplication>
#include <QStandardPaths>

#include <sodium.h>

#include <cstdio>
#include <memory>

int main(int argc, char** argv)
{
    QCoreApplication application(argc, argv);
    QCoreApplication::setApplicationName("kivora-service");

    const QString data = QStandardPaths::writableLocation(QStandardPaths::AppDataLocation);
    QCommandLineParser options;
    options.setApplicationDescription("The service that a Kivora client on this machine talks to.");
    options.addHelpOption();
    options.addOptions({{"port", "Port on loopback; 0 takes a free one.", "N", "8787"},
                        {"database", "SQLite file, created when missing.", "FILE", data + "/service.sqlite"},
                        {"media", "Folder whose files are served under /media/.", "DIR", KIVORA_MEDIA_FOLDER},
                        {"access-token-seconds", "How long an access token lasts.", "N", "1800"},
                        {"test-controls", "Offer the addresses under /test/."}});
    options.process(application);

    if (sodium_init() < 0)
        qFatal("libsodium does not start");

    try {
        Database database(options.value("database"));
        HttpServer server;
        Sessions sessions(database);
        sessions.setAccessTokenSeconds(options.value("access-token-seconds").toInt());
        MailedCodes codes;
        Accounts accounts(server, database, sessions, codes);
        Configuration configuration(server, database, sessions);
        Announcements announcements(server, database, sessions);
        Inbox inbox(server, sessions);
        Media media(server, options.value("media"));
        std::unique_ptr<TestControls> controls;
        if (options.isSet("test-controls"))
            controls = std::make_unique<TestControls>(server, sessions, codes, configuration);

        const quint16 port = server.listen(QHostAddress::LocalHost, options.value("port").toUShort());
        if (port == 0) {
            qCritical().noquote() << "cannot listen on port" << options.value("port");
            return 1;
        }
        std::printf("listening on http://127.0.0.1:%d\n", port);
        std::fflush(stdout);
        return application.exec();
    } catch (const std::exception& error) {
        qCritical().noquote() << error.what();
        return 1;
    }
}
