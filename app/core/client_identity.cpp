#include "app/core/client_identity.h"

#include "app/core/version.h"
#include "platform/machine/machine.h"

namespace {

ClientIdentity readIdentity() {
    try {
        const MachineFacts facts = readMachineFacts();
        const QString deviceId = QString::fromStdString(facts.machineId);
        return {.deviceId = deviceId.isEmpty() ? std::nullopt : std::optional(deviceId),
                .platform = QStringLiteral("Windows"),
                .computerName = QString::fromStdString(facts.computerName),
                .osText = QString::fromStdString(facts.osText),
                .appVersion = QString::fromLatin1(kivoraVersion)};
    } catch (const std::runtime_error& error) {
        throw Failure(QString::fromUtf8(error.what()));
    }
}

} // namespace

Task<ClientIdentity> ClientIdentity::current() {
    // The computer stays the same for every client in the process.
    static std::optional<Task<ClientIdentity>> reading;
    if (!reading)
        reading = inBackground(&readIdentity);
    try {
        co_return co_await *reading;
    } catch (...) {
        reading.reset();
        throw;
    }
}

QString ClientIdentity::userAgent() const {
    return QStringLiteral("Kivora/%1 (%2 %3)").arg(appVersion, platform, osText);
}
