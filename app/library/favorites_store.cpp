#include "app/library/favorites_store.h"

#include "app/core/user_key.h"
#include "platform/clock/clock.h"
#include "platform/text/local_path.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

namespace {

const QString storedAs = QStringLiteral("favorites");

QString addressOf(const LibraryItem& item) { return item.videoUrl().trimmed(); }

/// The service knows a favourite by its address. A path of this machine means nothing there.
bool isKnownToServer(const QString& address) { return !address.isEmpty() && !localFileForPath(address); }

std::vector<LibraryItem> itemsOf(Json records, const QDateTime& now) {
    std::vector<LibraryItem> items;
    for (Json& record : records)
        if (record.is_object())
            items.push_back(LibraryItem::fromJson(std::move(record), now));
    return items;
}

template <class Items, class Test> bool anyOf(const Items& items, Test test) {
    return std::any_of(items.begin(), items.end(), test);
}

} // namespace

FavoritesStore::FavoritesStore(Preferences& preferences, AuthSession& session, PendingWork& pendingWork,
                               Clock& clock)
    : preferences_(preferences)
    , session_(session)
    , pendingWork_(pendingWork)
    , clock_(clock) {
    connect(&session_, &AuthSession::changed, this, [this] {
        if (!loadedKey_.isNull() && userKey(preferences_, session_, storedAs) != loadedKey_)
            emit changed();
    });
}

Task<> FavoritesStore::prepare() {
    const QString key = userKey(preferences_, session_, storedAs);
    const std::optional<QString> text = key == loadedKey_ ? std::nullopt : preferences_.text(key);
    if (!text)
        co_return;
    const auto reading = [text, now = clock_.now()] {
        Json records = parseJson(*text).value_or(Json());
        return records.is_array() ? std::optional(itemsOf(std::move(records), now)) : std::nullopt;
    };
    const auto inWorker = inBackground(reading);
    std::optional<std::vector<LibraryItem>> favorites = co_await inWorker;
    // Who needed them sooner has read them already; what is damaged is set aside by `load`.
    if (!favorites || key == loadedKey_ || key != userKey(preferences_, session_, storedAs))
        co_return;
    loadedKey_ = key;
    favorites_ = std::move(*favorites);
    takeOverLeftBehind();
}

const std::vector<LibraryItem>& FavoritesStore::load() {
    const QString key = userKey(preferences_, session_, storedAs);
    if (key != loadedKey_) {
        loadedKey_ = key;
        favorites_ = read(key);
        takeOverLeftBehind();
    }
    return favorites_;
}

/// Those of whoever was not signed in.
void FavoritesStore::takeOverLeftBehind() {
    if (loadedKey_ == storedAs || !preferences_.contains(storedAs))
        return;
    for (const LibraryItem& leftBehind : read(storedAs))
        if (!isFavorite(leftBehind))
            favorites_.push_back(leftBehind);
    preferences_.remove(storedAs);
    write();
}

std::vector<LibraryItem> FavoritesStore::read(const QString& key) const {
    return itemsOf(preferences_.record(key, Json::array()), clock_.now());
}

void FavoritesStore::write() {
    // Thousands of records as one list would be copied first.
    std::string records = "[";
    for (const LibraryItem& favorite : favorites_)
        records += (records.size() > 1 ? "," : "") + jsonBytes(favorite.record()).toStdString();
    preferences_.set(loadedKey_, records + ']');
    emit changed();
}

bool FavoritesStore::add(const Json& favorite) {
    Json record = LibraryItem::fromJson(favorite, clock_.now()).record();
    record["addTime"] = clock_.now().toString(Qt::ISODateWithMs);
    LibraryItem item = LibraryItem::fromJson(std::move(record), clock_.now());
    if (isFavorite(item))
        return false;
    favorites_.push_back(item);
    write();
    addToServer(item);
    return true;
}

void FavoritesStore::remove(const QString& value) {
    load();
    const auto isMeant = [&value](const LibraryItem& favorite) { return matches(favorite, value); };
    const auto found = std::find_if(favorites_.begin(), favorites_.end(), isMeant);
    QString address = found == favorites_.end() ? QString() : addressOf(*found);
    if (address.isEmpty())
        address = value;
    if (std::erase_if(favorites_, isMeant) > 0)
        write();
    removeFromServer(address);
}

bool FavoritesStore::toggleFavorite(const Json& favorite) {
    const LibraryItem item = LibraryItem::fromJson(favorite, clock_.now());
    for (const LibraryItem& stored : load()) {
        if (!stored.isSameAs(item))
            continue;
        const QString key = stored.contentKey();
        remove(key);
        return false;
    }
    return add(favorite);
}

void FavoritesStore::changeAddress(const QString& contentKey, const QString& address) {
    load();
    for (LibraryItem& favorite : favorites_) {
        if (favorite.contentKey() != contentKey)
            continue;
        const QString oldAddress = addressOf(favorite);
        Json record = favorite.record();
        record["videoUrl"] = address;
        // They are derived from the address.
        for (const char* key : {"contentKey", "groupKey", "progressKey"})
            record.erase(key);
        const LibraryItem moved = LibraryItem::fromJson(std::move(record), clock_.now());
        favorite = moved;
        write();
        removeFromServer(oldAddress);
        addToServer(moved);
        return;
    }
}

bool FavoritesStore::isFavorite(const QString& value) {
    return anyOf(load(), [&value](const LibraryItem& favorite) { return matches(favorite, value); });
}

bool FavoritesStore::isFavorite(const LibraryItem& item) {
    return anyOf(load(), [&item](const LibraryItem& favorite) { return favorite.isSameAs(item); });
}

bool FavoritesStore::matches(const LibraryItem& favorite, const QString& value) {
    return !value.isEmpty() && (favorite.videoUrl() == value || favorite.contentKey() == value);
}

QSet<QString> FavoritesStore::loadFavoriteKeys() {
    QSet<QString> keys;
    for (const LibraryItem& favorite : load())
        keys << addressOf(favorite) << favorite.contentKey();
    keys.remove({});
    return keys;
}

void FavoritesStore::addToServer(const LibraryItem& favorite) {
    const QString address = addressOf(favorite);
    Json body{{"videoUrl", address}, {"title", favorite.title()}};
    for (const char* key : {"subtitle", "description", "imageUrl"})
        body[key] = valueAt(favorite.record(), key).is_null() ? Json() : Json(favorite.text(key));
    if (isKnownToServer(address))
        tellServer("POST", "/api/favorites/add", body, QStringLiteral("同步收藏到服务器"));
}

void FavoritesStore::removeFromServer(const QString& address) {
    if (isKnownToServer(address))
        tellServer("DELETE", "/api/favorites/remove?video_url=" + formValue(address), {},
                   QStringLiteral("同步删除收藏到服务器"));
}

void FavoritesStore::tellServer(const QString& method, const QString& path, const Json& body,
                                const QString& what) {
    if (!session_.isSignedIn())
        return;
    lastToldServer_ = tellServerAfter(lastToldServer_, method, path, body, what);
    pendingWork_.add(*lastToldServer_);
}

Task<> FavoritesStore::tellServerAfter(std::optional<Task<>> earlier, QString method, QString path, Json body,
                                       QString what) {
    const QString user = loadedKey_;
    if (earlier)
        co_await *earlier;
    if (userKey(preferences_, session_, storedAs) != user)
        co_return;
    try {
        const ApiBody sent = body.is_null() ? ApiBody() : ApiBody(body);
        const HttpReply reply = co_await session_.sendAuthorized(path, method, sent);
        if (reply.status != 200)
            logLine(what + QStringLiteral("失败: ") + reply.text());
    } catch (const Failure& failure) {
        logLine(what + QStringLiteral("出错: ") + failure.message());
    }
}

Task<> FavoritesStore::syncWithServer() {
    const std::vector<LibraryItem> sent = load();
    const QString user = loadedKey_;
    Json body = Json::array();
    for (const LibraryItem& favorite : sent)
        if (isKnownToServer(addressOf(favorite)))
            body.push_back(favorite.record());
    // What was changed just before has to reach the service first.
    if (lastToldServer_)
        co_await *lastToldServer_;
    const bool hasAny = !body.empty();
    const QString path = hasAny ? QStringLiteral("/api/favorites/sync") : QStringLiteral("/api/favorites");
    const ApiBody sentBody = hasAny ? ApiBody(body) : ApiBody();
    const HttpReply reply = co_await session_.sendAuthorized(path, hasAny ? "POST" : "GET", sentBody);
    const Json answer = reply.json().value_or(Json());
    if (reply.status != 200 || valueAt(answer, "code") != Json(1) || !valueAt(answer, "data").is_array())
        throw Failure(extractErrorDetail(reply, QStringLiteral("服务器没有接受（%1）").arg(reply.status)));
    if (userKey(preferences_, session_, storedAs) == user)
        mergeServerFavorites(valueAt(answer, "data"), sent);
}

void FavoritesStore::mergeServerFavorites(const Json& fromServer, const std::vector<LibraryItem>& sent) {
    load();
    QSet<QString> sentAddresses, serverAddresses;
    for (const LibraryItem& favorite : sent)
        sentAddresses.insert(addressOf(favorite));
    QHash<QString, size_t> localByAddress;
    for (size_t index = 0; index < favorites_.size(); ++index)
        localByAddress.insert(addressOf(favorites_[index]), index);

    std::vector<LibraryItem> merged;
    QSet<size_t> taken;
    for (const Json& record : fromServer) {
        const QString address = textAt(record, "videoUrl").trimmed();
        if (address.isEmpty() || serverAddresses.contains(address))
            continue;
        serverAddresses.insert(address);
        const auto local = localByAddress.constFind(address);
        const bool isLocal = local != localByAddress.cend();
        if (!isLocal && sentAddresses.contains(address))
            continue; // removed while the service was answering
        Json combined = isLocal ? favorites_[*local].record() : Json::object();
        combined.update(record);
        merged.push_back(LibraryItem::fromJson(std::move(combined), clock_.now()));
        if (isLocal)
            taken.insert(*local);
    }
    for (size_t index = 0; index < favorites_.size(); ++index) {
        const QString address = addressOf(favorites_[index]);
        const bool isGone =
            isKnownToServer(address) && sentAddresses.contains(address) && !serverAddresses.contains(address);
        if (!taken.contains(index) && !isGone)
            merged.push_back(std::move(favorites_[index]));
    }
    favorites_ = std::move(merged);
    write();
}
