/*
 * Loads the member's record when the screen opens and at every change of account, and turns it
 * into the capacity shown.
 */
#include "app/sources/quark_browser/capacity_reading.h"

#include "platform/text/log.h"

QString QuarkCapacityReading::userName() const {
    const QString name = session().userName().trimmed();
    // While loading, the name stays empty: whether anybody is signed in is not known yet.
    return name.isEmpty() && !isLoading_ ? QStringLiteral("未登录") : name;
}

void QuarkCapacityReading::opened() {
    connect(&app<QuarkDriveClient>(), &QuarkDriveClient::accountChanged, this, [this] { load(); });
    load();
}

Task<Json> QuarkCapacityReading::read() {
    auto& drive = app<QuarkDriveClient>();
    // Tells whose drive it is.
    co_await drive.initialize();
    const Json member = co_await drive.memberInfo();
    co_return member;
}

Task<> QuarkCapacityReading::load() {
    isLoading_ = true;
    // Emptied before asking, so that a failure leaves no figures of the account before.
    capacity_ = {};
    emit changed();
    try {
        const Json member = co_await newest_(read());
        capacity_ = QuarkCapacity(member);
    } catch (const Failure& failure) {
        logLine(QStringLiteral("容量加载失败: ") + failure.message());
    }
    isLoading_ = false;
    emit changed();
}
