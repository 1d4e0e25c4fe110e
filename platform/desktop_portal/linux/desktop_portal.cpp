/*
 * Finds out whether the portal's name has an owner on the session bus. The question runs on a
 * thread of its own, and the caller waits for a limited time; no bus, an error or a late answer
 * all count as no portal.
 */
#include "platform/desktop_portal/desktop_portal.h"

#include "platform/linux/session_bus.h"

#include <gio/gio.h>

#include <chrono>
#include <future>
#include <memory>
#include <thread>

namespace {

constexpr int patienceMs = 1000;

bool isOnBus(const char* name) {
    const std::unique_ptr<GDBusConnection, decltype(&g_object_unref)> bus(
        g_bus_get_sync(G_BUS_TYPE_SESSION, nullptr, nullptr), &g_object_unref);
    if (!bus)
        return false;
    // The library would end the whole program together with the session bus.
    g_dbus_connection_set_exit_on_close(bus.get(), FALSE);
    // NameHasOwner is answered by the bus itself and, unlike a call to the portal, starts no
    // service.
    const std::unique_ptr<GVariant, decltype(&g_variant_unref)> reply(
        g_dbus_connection_call_sync(bus.get(), "org.freedesktop.DBus", "/org/freedesktop/DBus",
                                    "org.freedesktop.DBus", "NameHasOwner", g_variant_new("(s)", name),
                                    G_VARIANT_TYPE("(b)"), G_DBUS_CALL_FLAGS_NONE, patienceMs, nullptr,
                                    nullptr),
        &g_variant_unref);
    gboolean isOwned = FALSE;
    if (reply)
        g_variant_get(reply.get(), "(b)", &isOwned);
    return isOwned;
}

} // namespace

bool hasDesktopPortal() {
    if (!hasSessionBus())
        return false;
    // Whoever connects to a bus that hangs waits for ever.
    std::packaged_task<bool()> asking([] { return isOnBus("org.freedesktop.portal.Desktop"); });
    std::future<bool> answer = asking.get_future();
    // The future of a packaged_task does not wait when it is destroyed, so a thread that hangs can
    // be left behind.
    std::thread(std::move(asking)).detach();
    return answer.wait_for(std::chrono::milliseconds(patienceMs)) == std::future_status::ready &&
           answer.get();
}
