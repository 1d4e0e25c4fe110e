#include "platform/keystore/keystore.h"

#include "platform/linux/session_bus.h"

#include <libsecret/secret.h>
#include <sys/random.h>

#include <algorithm>
#include <chrono>
#include <condition_variable>
#include <cstdio>
#include <memory>
#include <mutex>
#include <stdexcept>
#include <thread>

namespace {
using namespace std::chrono_literals;
constexpr auto answerLimit = 2s;
constexpr auto personLimit = 2min;

const SecretSchema schema{.name = "app.kivora.Key",
                          .flags = SECRET_SCHEMA_NONE,
                          .attributes = {{"name", SECRET_SCHEMA_ATTRIBUTE_STRING}}};

struct Unref {
    void operator()(void* object) const { g_object_unref(object); }
};
template <class T> using Owned = std::unique_ptr<T, Unref>;

/// Turns the error that the library hands out into an exception.
class ErrorSlot {
public:
    ~ErrorSlot() { g_clear_error(&error_); }
    GError** slot() { return &error_; }
    void check() const {
        if (error_)
            throw std::runtime_error(error_->message);
    }

private:
    GError* error_ = nullptr;
};

/// One look into the secret store, on a thread of its own: the library's calls wait for the session bus,
/// for the service to start and for a person, and not each of them can be called off.
struct Search {
    std::string name;
    std::function<void()> untilMayAsk;
    Owned<GCancellable> cancellable{g_cancellable_new()};
    std::mutex mutex;
    std::condition_variable changed;
    bool waitsForPerson = false;
    bool done = false;
    std::optional<Key> key;

    void run();
    void finish(std::optional<Key> result);
    std::optional<Key> find(SecretService* service);
    std::optional<Key> create(SecretService* service);
    void unlock(SecretService* service, GDBusProxy* locked);
};

void Search::run() {
    std::optional<Key> result;
    try {
        ErrorSlot error;
        const Owned<SecretService> service(
            secret_service_get_sync(SECRET_SERVICE_OPEN_SESSION, cancellable.get(), error.slot()));
        error.check();
        // The library would end the whole program together with the session bus.
        g_dbus_connection_set_exit_on_close(g_dbus_proxy_get_connection(G_DBUS_PROXY(service.get())), FALSE);
        result = find(service.get());
        if (!result)
            result = create(service.get());
    } catch (const std::exception& error) {
        std::fprintf(stderr, "secret store: %s\n", error.what());
    }
    finish(result);
}

void Search::finish(std::optional<Key> result) {
    const std::lock_guard lock(mutex);
    key = result;
    done = true;
    changed.notify_all();
}

void Search::unlock(SecretService* service, GDBusProxy* locked) {
    {
        const std::lock_guard lock(mutex);
        waitsForPerson = true;
        changed.notify_all();
    }
    untilMayAsk();
    ErrorSlot error;
    GList objects{locked, nullptr, nullptr};
    const int unlocked =
        secret_service_unlock_sync(service, &objects, cancellable.get(), nullptr, error.slot());
    error.check();
    if (unlocked != 1)
        throw std::runtime_error("the key ring stays locked");
}

std::optional<Key> Search::find(SecretService* service) {
    ErrorSlot error;
    const std::unique_ptr<GHashTable, decltype(&g_hash_table_unref)> attributes(
        secret_attributes_build(&schema, "name", name.c_str(), nullptr), &g_hash_table_unref);
    GList* found = secret_service_search_sync(service, &schema, attributes.get(), SECRET_SEARCH_NONE,
                                              cancellable.get(), error.slot());
    error.check();
    if (!found)
        return std::nullopt;
    const Owned<SecretItem> item(SECRET_ITEM(g_object_ref(found->data)));
    g_list_free_full(found, g_object_unref);

    if (secret_item_get_locked(item.get()))
        unlock(service, G_DBUS_PROXY(item.get()));
    secret_item_load_secret_sync(item.get(), cancellable.get(), error.slot());
    error.check();
    const std::unique_ptr<SecretValue, void (*)(SecretValue*)> value(
        secret_item_get_secret(item.get()), [](SecretValue* secret) { secret_value_unref(secret); });
    gsize size = 0;
    const gchar* bytes = value ? secret_value_get(value.get(), &size) : nullptr;
    Key key;
    if (size != key.size())
        return std::nullopt; // No secret can have been kept with it, so a new one takes its place.
    std::copy_n(bytes, size, reinterpret_cast<gchar*>(key.data()));
    return key;
}

std::optional<Key> Search::create(SecretService* service) {
    ErrorSlot error;
    const Owned<SecretCollection> collection(secret_collection_for_alias_sync(
        service, SECRET_COLLECTION_DEFAULT, SECRET_COLLECTION_NONE, cancellable.get(), error.slot()));
    error.check();
    if (!collection)
        throw std::runtime_error("there is no key ring");
    if (secret_collection_get_locked(collection.get()))
        unlock(service, G_DBUS_PROXY(collection.get()));

    Key key;
    if (getrandom(key.data(), key.size(), 0) != ssize_t(key.size()))
        throw std::runtime_error("no random numbers");
    const std::unique_ptr<SecretValue, void (*)(SecretValue*)> value(
        secret_value_new(reinterpret_cast<const gchar*>(key.data()), key.size(), "application/octet-stream"),
        [](SecretValue* secret) { secret_value_unref(secret); });
    const std::unique_ptr<GHashTable, decltype(&g_hash_table_unref)> attributes(
        secret_attributes_build(&schema, "name", name.c_str(), nullptr), &g_hash_table_unref);
    const Owned<SecretItem> item(secret_item_create_sync(collection.get(), &schema, attributes.get(),
                                                         "Kivora", value.get(), SECRET_ITEM_CREATE_REPLACE,
                                                         cancellable.get(), error.slot()));
    error.check();
    return key;
}
} // namespace

std::optional<Key> loadOrCreateKey(const std::string& name, std::function<void()> untilMayAsk) {
    if (!hasSessionBus())
        return std::nullopt;
    const auto search = std::make_shared<Search>();
    search->name = name;
    search->untilMayAsk = std::move(untilMayAsk);
    std::thread([search] { search->run(); }).detach();

    std::unique_lock lock(search->mutex);
    const auto over = [&] { return search->done || search->waitsForPerson; };
    search->changed.wait_for(lock, answerLimit, over);
    if (search->waitsForPerson)
        search->changed.wait_for(lock, personLimit, [&] { return search->done; });
    if (!search->done)
        g_cancellable_cancel(search->cancellable.get());
    return search->key;
}
