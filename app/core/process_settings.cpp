#include "app/core/process_settings.h"

#include "app/core/outside_addresses.h"
#include "platform/files/files.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

#include <QDir>
#include <QUrl>

QString acceptedApiOrigin(const QString& text) {
    // Not read as other addresses are: that takes the library for requests, which the start can do without.
    const QUrl url(text, QUrl::StrictMode);
    const bool isSafe = (url.scheme() == "https" && !url.host().isEmpty()) ||
                        (url.scheme() == "http" && isLoopbackHost(url.host()));
    return isSafe ? url.toString(QUrl::RemoveUserInfo | QUrl::RemovePath | QUrl::RemoveQuery |
                                 QUrl::RemoveFragment)
                  : QString();
}

namespace {

/// Nobody else on the machine reads what the client keeps there. A folder that was there before, and that
/// somebody chose, is left as it is.
void makePrivateFolder(const QString& folder, bool isOwnFolder) {
    const bool isNew = !QFileInfo::exists(folder);
    QDir().mkpath(folder);
    if (isNew || isOwnFolder)
        QFile::setPermissions(folder, QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
}

} // namespace

std::unique_ptr<ProcessSettings> ProcessSettings::fromEnvironment(const QStringList& arguments,
                                                                  const QString& dataFolder) {
    auto settings = std::make_unique<ProcessSettings>();
    settings->arguments = arguments;
    settings->secretsKey = [] { return std::nullopt; };
    settings->resetPassword = qEnvironmentVariable("KIVORA_RESET_PASSWORD");
    settings->apiOrigin = OutsideAddresses::apiOrigin;
    if (const QString wanted = qEnvironmentVariable("KIVORA_API_ORIGIN"); !wanted.isEmpty()) {
        const QString accepted = acceptedApiOrigin(wanted);
        if (accepted.isEmpty())
            logLine(QStringLiteral("KIVORA_API_ORIGIN 必须是 https 地址（本机地址除外），已忽略"));
        else
            settings->apiOrigin = accepted;
    }
    settings->dataFolder = dataFolder.isEmpty() ? qEnvironmentVariable("KIVORA_DATA_DIR") : dataFolder;
    const bool isOwnFolder = settings->dataFolder.isEmpty();
    if (isOwnFolder)
        settings->dataFolder = QString::fromStdString(applicationSupportFolder("kivora"));
    makePrivateFolder(settings->dataFolder, isOwnFolder);
    return settings;
}
