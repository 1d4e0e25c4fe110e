/*
 * Shares one running search among its holders by counting them, and keeps a copy of the devices it
 * found.
 */
#include "app/cast/dlna_discovery_handle.h"

#include "platform/text/log.h"

Task<> DlnaDiscoveryHandle::acquire() {
    // If the start throws, the count has not been raised yet.
    if (!service_)
        start();
    ++holders_;
    co_return;
}

void DlnaDiscoveryHandle::start() {
    try {
        service_ = std::make_unique<DlnaCastService>(http_, clock_);
    } catch (const std::exception& error) {
        logLine(QStringLiteral("DLNA 发现启动失败: ") + errorText(error));
        throw;
    }
    connect(&service_->registry(), &DlnaDeviceRegistry::changed, this, [this] {
        devices_ = service_->registry().devices();
        emit changed();
    });
    logLine(QStringLiteral("DLNA 发现已启动"));
}

void DlnaDiscoveryHandle::release() {
    // A surplus release does nothing.
    if (holders_ > 0 && --holders_ == 0)
        stop();
}

void DlnaDiscoveryHandle::stop() {
    service_.reset();
    // Emptied before the signal, so listeners see no devices.
    devices_.clear();
    emit changed();
    logLine(QStringLiteral("DLNA 发现已停止"));
}
