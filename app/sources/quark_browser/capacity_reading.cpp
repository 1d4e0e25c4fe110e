#include "capacity_reading.h"

#include "platform/text/log.h"

QString QuarkCapacityReading::userName() const {
    const QString name = session().userName().trimmed();
    return name.isEmpty() ? QStringLiteral("未登录") : name;
}

void QuarkCapacityReading::opened() {
    connect(&app<QuarkDriveClient>(), &QuarkDriveClient::accountChecked, this, [this] { load(); });
    load();
}

Task<> QuarkCapacityReading::load() {
    try {
        const Json member = co_await app<QuarkDriveClient>().memberInfo();
        capacity_ = QuarkCapacity(member);
    } catch (const Failure& failure) {
        logLine(QStringLiteral("容量加载失败: ") + failure.message());
    }
    isLoading_ = false;
    emit changed();
}
