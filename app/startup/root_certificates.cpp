#include "app/startup/root_certificates.h"

#include "app/core/version.h"
#include "platform/http/http_client.h"
#include "platform/text/log.h"

#include <QCryptographicHash>
#include <QFile>

bool installRootCertificateSupplement(HttpClient& http) {
    try {
        QFile asset(QStringLiteral(":/qt/qml/Kivora/Core/assets/certificates/isrg-roots.pem"));
        if (!asset.open(QIODevice::ReadOnly))
            throw Failure(asset.errorString());
        const QByteArray certificates = asset.readAll().replace("\r\n", "\n");
        const QByteArray digest = QCryptographicHash::hash(certificates, QCryptographicHash::Sha256).toHex();
        if (digest != rootCertificatesSha256)
            throw Failure(QStringLiteral("内置根证书完整性校验失败"));
        http.addTrustedRoots(certificates);
        return true;
    } catch (const Failure& failure) {
        logLine(QStringLiteral("Windows 根证书补充失败：") + failure.message());
        return false;
    }
}
