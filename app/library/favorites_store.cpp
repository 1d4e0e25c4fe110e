#include "app/library/favorites_store.h"

#include "app/core/user_key.h"
#include "platform/clock/clock.h"
#include "platform/text/local_path.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

namespace {

const QString storedAs = QStringLiteral("favorites");
const QString removalsStoredAs = QStringLiteral("favorites_removed");
/// Kept with a favourite that the service has: once it is missing there, somebody has removed it.
constexpr const char* isOnServerKey = "isOnServer";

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

LibraryItem onServer(const LibraryItem& favorite, const QDateTime& now) {
    Json record = favorite.record();
    record[isOnServerKey] = true;
    return LibraryItem::fromJson(std::move(record), now);
}

bool isOnServer(const LibraryItem& favorite) {
    return valueAt(favorite.record(), isOnServerKey) == Json(true);
}

Json recordForServer(const LibraryItem& favorite) {
    Json record = favorite.record();
    record.erase(isOnServerKey);
    record["videoUrl"] = addressOf(favorite);
    return record;
}

/// They follow from the others, and are wrong where these were incomplete.
void forgetDerivedKeys(Json& record) {
    for (const char* key : {"contentKey", "groupKey", "progressKey"})
        record.erase(key);
}

QSet<QString> addressesIn(const Json& records) {
    QSet<QString> addresses;
    for (const Json& record : records)
        addresses.insert(textAt(record, "videoUrl").trimmed());
    return addresses;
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
    save();
    emit changed();
}

void FavoritesStore::save() {
    // Thousands of records as one list would be copied first.
    std::string records = "[";
    for (const LibraryItem& favorite : favorites_)
        records += (records.size() > 1 ? "," : "") + jsonBytes(favorite.record()).toStdString();
    preferences_.set(loadedKey_, records + ']');
}

bool FavoritesStore::add(const Json& favorite) {
    Json record = LibraryItem::fromJson(favorite, clock_.now()).record();
    record["addTime"] = clock_.now().toString(Qt::ISODateWithMs);
    LibraryItem item = LibraryItem::fromJson(std::move(record), clock_.now());
    if (isFavorite(item))
        return false;
    favorites_.push_back(item);
    write();
    noteRemoval(addressOf(item), false);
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
        record.erase(isOnServerKey);
        forgetDerivedKeys(record);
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

QStringList FavoritesStore::removals() const {
    return preferences_.texts(userKey(preferences_, session_, removalsStoredAs)).value_or(QStringList());
}

void FavoritesStore::noteRemoval(const QString& address, bool isOpen) {
    QStringList addresses = removals();
    if (addresses.contains(address) == isOpen)
        return;
    if (isOpen)
        addresses.append(address);
    else
        addresses.removeAll(address);
    preferences_.set(userKey(preferences_, session_, removalsStoredAs), Json(addresses));
}

void FavoritesStore::addToServer(const LibraryItem& favorite) {
    tellServer({addressOf(favorite), recordForServer(favorite)});
}

void FavoritesStore::removeFromServer(const QString& address) {
    // Whoever was not signed in yet has nothing there, and the first user may have the same film.
    if (isKnownToServer(address) && loadedKey_ != storedAs)
        noteRemoval(address, true);
    tellServer({address, {}});
}

void FavoritesStore::tellServer(Change change) {
    if (!session_.isSignedIn() || !isKnownToServer(change.address))
        return;
    lastToldServer_ = tellServerAfter(lastToldServer_, std::move(change));
    pendingWork_.add(*lastToldServer_);
}

Task<> FavoritesStore::tellServerAfter(std::optional<Task<>> earlier, Change change) {
    const QString user = loadedKey_;
    if (earlier)
        co_await *earlier;
    if (userKey(preferences_, session_, storedAs) == user)
        co_await send(std::move(change));
}

Task<> FavoritesStore::send(Change change) {
    const QString user = userKey(preferences_, session_, storedAs);
    const bool isRemoval = change.record.is_null();
    const QString what =
        isRemoval ? QStringLiteral("同步删除收藏到服务器") : QStringLiteral("同步收藏到服务器");
    const QString path = isRemoval ? "/api/favorites/remove?video_url=" + formValue(change.address)
                                   : QStringLiteral("/api/favorites/add");
    const ApiBody body = isRemoval ? ApiBody() : ApiBody(change.record);
    bool isAccepted = false;
    try {
        const HttpReply reply = co_await session_.sendAuthorized(path, isRemoval ? "DELETE" : "POST", body);
        isAccepted = reply.status == 200;
        if (!isAccepted)
            logLine(what + QStringLiteral("失败: ") + reply.text());
    } catch (const Failure& failure) {
        logLine(what + QStringLiteral("出错: ") + failure.message());
    }
    if (userKey(preferences_, session_, storedAs) != user)
        co_return;
    if (isRemoval)
        noteRemoval(change.address, !isAccepted && !isFavorite(change.address));
    else if (isAccepted)
        noteOnServer(change.address);
}

void FavoritesStore::noteOnServer(const QString& address) {
    load();
    for (LibraryItem& favorite : favorites_)
        if (addressOf(favorite) == address && !isOnServer(favorite)) {
            favorite = onServer(favorite, clock_.now());
            save();
        }
}

Task<> FavoritesStore::syncWithServer() {
    load();
    const QString user = loadedKey_;
    const auto isSameUser = [this, user] { return userKey(preferences_, session_, storedAs) == user; };
    // What was changed just before has to reach the service first, and what did not reach it then.
    if (lastToldServer_)
        co_await *lastToldServer_;
    for (const QString& address : removals())
        if (isSameUser())
            co_await send({address, {}});

    QSet<QString> known;
    for (const LibraryItem& favorite : load())
        if (isOnServer(favorite))
            known.insert(addressOf(favorite));
    Json fromServer = co_await askForList("GET", "/api/favorites", {});
    if (!isSameUser())
        co_return;
    dropRemovedElsewhere(fromServer, known);

    const std::vector<LibraryItem> sent = load();
    Json body = Json::array();
    for (const LibraryItem& favorite : sent)
        if (isKnownToServer(addressOf(favorite)))
            body.push_back(recordForServer(favorite));
    if (!body.empty())
        fromServer = co_await askForList("POST", "/api/favorites/sync", body);
    if (isSameUser())
        mergeServerFavorites(fromServer, sent);
}

Task<Json> FavoritesStore::askForList(QString method, QString path, Json body) {
    const ApiBody sent = body.is_null() ? ApiBody() : ApiBody(body);
    const HttpReply reply = co_await session_.sendAuthorized(path, method, sent);
    const Json answer = reply.json().value_or(Json());
    if (reply.status != 200 || valueAt(answer, "code") != Json(1) || !valueAt(answer, "data").is_array())
        throw Failure(extractErrorDetail(reply, QStringLiteral("服务器没有接受（%1）").arg(reply.status)));
    co_return valueAt(answer, "data");
}

/// `known` are those that the service had before it was asked.
void FavoritesStore::dropRemovedElsewhere(const Json& fromServer, const QSet<QString>& known) {
    const QSet<QString> there = addressesIn(fromServer);
    load();
    const auto isGone = [&](const LibraryItem& favorite) {
        const QString address = addressOf(favorite);
        return isOnServer(favorite) && known.contains(address) && !there.contains(address);
    };
    if (std::erase_if(favorites_, isGone) > 0)
        write();
}

void FavoritesStore::mergeServerFavorites(const Json& fromServer, const std::vector<LibraryItem>& sent) {
    load();
    QSet<QString> sentAddresses, serverAddresses;
    for (const LibraryItem& favorite : sent)
        sentAddresses.insert(addressOf(favorite));
    QHash<QString, size_t> localByAddress;
    for (size_t index = 0; index < favorites_.size(); ++index)
        localByAddress.insert(addressOf(favorites_[index]), index);

    const QStringList removed = removals();
    std::vector<LibraryItem> merged;
    QSet<size_t> taken;
    for (const Json& record : fromServer) {
        const QString address = textAt(record, "videoUrl").trimmed();
        if (address.isEmpty() || serverAddresses.contains(address))
            continue;
        serverAddresses.insert(address);
        const auto local = localByAddress.constFind(address);
        const bool isLocal = local != localByAddress.cend();
        if (!isLocal && (sentAddresses.contains(address) || removed.contains(address)))
            continue; // removed while the service was answering, or before it could be told
        Json combined = isLocal ? favorites_[*local].record() : Json::object();
        for (const auto& [key, value] : record.items())
            if (!value.is_null())
                combined[key] = value;
        forgetDerivedKeys(combined);
        combined[isOnServerKey] = true;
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
