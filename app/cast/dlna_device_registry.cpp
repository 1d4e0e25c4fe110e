/*
 * Turns SSDP messages into a list of devices. A message from an unknown location starts a fetch of
 * its description, a later one only renews lastSeen, and a farewell drops the location. Locations
 * map to a base address, which is the device's key, so several locations can lead to one device. A
 * timer removes devices that have gone silent.
 */
#include "app/cast/dlna_device_registry.h"

#include "app/cast/ssdp_message.h"

namespace {
// In seconds. A device is dropped only beyond this, so one silent for exactly 120 s stays.
constexpr qint64 longestSilence = 120;
constexpr qint64 publishPause = 5;
// Anybody in the network can announce devices, as many as they like.
constexpr qsizetype mostQuestions = 16;
} // namespace

DlnaDeviceRegistry::DlnaDeviceRegistry(HttpClient& http, Clock& clock)
    : http_(http)
    , clock_(clock)
    , lastEmit_(clock.now())
    , pruneTimer_(clock, [this] {
        // Pruning can only remove, so an equal size means that nothing changed.
        const size_t before = devices_.size();
        prune();
        if (devices_.size() != before)
            publish();
    }) {
    pruneTimer_.every(5s);
}

void DlnaDeviceRegistry::handleSsdpText(const QString& text) {
    const auto message = SsdpMessage::parse(text);
    if (!message || message->location().isEmpty())
        return;
    const QString location = message->location();
    if (message->isByeBye()) {
        forgetLocation(location);
    } else if (DlnaDevice* known = find(locationToKey_.value(location))) {
        known->lastSeen = clock_.now();
        publishSometimes();
    } else if (!pendingLocations_.contains(location) && pendingLocations_.size() < mostQuestions) {
        // Noted before the fetch starts, so that a repeated announcement does not start a second
        // one.
        pendingLocations_.insert(location);
        addDeviceAt(location);
    }
}

Task<> DlnaDeviceRegistry::addDeviceAt(QString location) {
    const auto description = co_await DlnaDeviceDescription::fetch(http_, location);
    // When it failed, the next announcement tries again.
    pendingLocations_.remove(location);
    if (!description)
        co_return;
    locationToKey_[location] = description->baseUrl;
    // Looked up only after the fetch, since the list may have changed while it ran.
    if (DlnaDevice* known = find(description->baseUrl)) {
        known->lastSeen = clock_.now();
        publishSometimes();
    } else {
        devices_.push_back({*description, clock_.now()});
        prune();
        publish();
    }
}

void DlnaDeviceRegistry::forgetLocation(const QString& location) {
    const QString key = locationToKey_.take(location);
    // The device stays while another location still leads to it.
    if (key.isEmpty() || locationToKey_.values().contains(key))
        return;
    std::erase_if(devices_, [&](const DlnaDevice& device) { return device.description.baseUrl == key; });
    publish();
}

DlnaDevice* DlnaDeviceRegistry::find(const QString& baseUrl) {
    const auto found = std::find_if(devices_.begin(), devices_.end(), [&](const DlnaDevice& device) {
        return device.description.baseUrl == baseUrl;
    });
    // The pointer holds only until devices_ next changes.
    return found == devices_.end() ? nullptr : &*found;
}

void DlnaDeviceRegistry::prune() {
    const QDateTime now = clock_.now();
    std::erase_if(devices_,
                  [&](const DlnaDevice& device) { return device.lastSeen.secsTo(now) > longestSilence; });
    // Runs after the devices are erased, so locations of the dropped ones go too and a later
    // announcement fetches the description afresh.
    for (auto entry = locationToKey_.begin(); entry != locationToKey_.end();)
        entry = find(*entry) ? std::next(entry) : locationToKey_.erase(entry);
}

void DlnaDeviceRegistry::publish() {
    lastEmit_ = clock_.now();
    emit changed();
}

void DlnaDeviceRegistry::publishSometimes() {
    // The absolute value keeps a clock that was set back from holding up the signal for long.
    if (std::abs(lastEmit_.secsTo(clock_.now())) <= publishPause)
        return;
    prune();
    publish();
}
