/*
 * Holds the favourites of one user in memory, saves them in the preferences under a key of that
 * user, and tells the service of changes. `load` is the gate to the list: it reads anew once the
 * key of the current user differs from the loaded one. Messages to the service form a chain of
 * tasks in which each waits for the one before. Removals are also noted in the preferences until
 * the service accepts them, so that synchronising can repeat them. Another user may sign in while
 * a coroutine waits, so the key is compared again before the list is changed.
 */
#include "app/library/favorites_store.h"

#include "app/core/user_key.h"
#include "app/library/favorite_record.h"
#include "app/library/play_list.h"
#include "platform/clock/clock.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

namespace {

const QString storedAs = QStringLiteral("favorites");
const QString removalsStoredAs = QStringLiteral("favorites_removed");
/// So many at once are what somebody removed on another machine. More may be what the service has lost, and
/// so may be all that there were.
constexpr int mostUnasked = 3;
// Holds when the service names no address at all: one missing favourite then goes unasked, two do
// not.
constexpr int mostUnaskedOfAll = 1;
/// Servers take no longer addresses than a few thousand characters.
constexpr qsizetype longestInQuery = 2000;

std::vector<LibraryItem> itemsOf(Json records, const QDateTime& now) {
    std::vector<LibraryItem> items;
    // What is no object is passed over, since `fromJson` would make an empty favourite of it.
    for (Json& record : records)
        if (record.is_object())
            items.push_back(LibraryItem::fromJson(std::move(record), now));
    return items;
}

/// Another machine opened the series when it had more episodes.
bool isContinuedIn(const Json& records, const LibraryItem& favorite) {
    return std::any_of(records.begin(), records.end(), [&favorite](const Json& record) {
        return textAt(record, "title") == favorite.title() &&
               continuesSeries(textAt(record, "videoUrl"), favorite.videoUrl());
    });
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
    // A null key means that nothing has been read yet, so no page can show an outdated list. The
    // new list is not read here but by the next `load`.
    connect(&session_, &AuthSession::changed, this, [this] {
        if (!loadedKey_.isNull() && userKey(preferences_, session_, storedAs) != loadedKey_)
            emit changed();
    });
}

// Parses the stored text in a worker and takes the result only if the user is still the same and
// `load` has not filled the list meanwhile. Otherwise the older text would replace changes made
// during the wait.
Task<> FavoritesStore::prepare() {
    const QString key = userKey(preferences_, session_, storedAs);
    const std::optional<QString> text = key == loadedKey_ ? std::nullopt : preferences_.text(key);
    if (!text)
        co_return;
    // Text and time are captured as copies, so the worker touches neither the preferences nor the
    // clock.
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
        // The key is set first because `takeOverLeftBehind` calls `isFavorite`, which comes back
        // to `load`. With the old key still in place that would read again without end.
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
    // Taken away once it is copied, so that it goes to the first user who signs in and not to the
    // next one as well.
    preferences_.remove(storedAs);
    // This emits `changed`, so listeners may be called from within a plain `load`.
    write();
}

std::vector<LibraryItem> FavoritesStore::read(const QString& key) const {
    return itemsOf(preferences_.record(key, Json::array()), clock_.now());
}

// Listeners are told here and not in `save`, which also serves where only the mark of the service
// changes.
void FavoritesStore::write() {
    save();
    emit changed();
}

void FavoritesStore::save() {
    // Thousands of records as one list would be copied first.
    std::string records = "[";
    // Text longer than the opening bracket means that a record stands there already and a comma is
    // due. An empty list becomes [].
    for (const LibraryItem& favorite : favorites_)
        records += (records.size() > 1 ? "," : "") + jsonBytes(favorite.record()).toStdString();
    preferences_.set(loadedKey_, records + ']');
}

bool FavoritesStore::add(const Json& favorite) {
    Json record = LibraryItem::fromJson(favorite, clock_.now()).record();
    // Replaces whatever time of adding came along with the record.
    record["addTime"] = clock_.now().toString(Qt::ISODateWithMs);
    LibraryItem item = LibraryItem::fromJson(std::move(record), clock_.now());
    // This also loads the list of the current user, which has to happen before anything is
    // appended to it.
    if (isFavorite(item))
        return false;
    favorites_.push_back(item);
    write();
    // A removal of this address that is still open would be repeated by the next synchronising and
    // take the new favourite from the service again.
    noteRemoval(addressOf(item), false);
    addToServer(item);
    return true;
}

void FavoritesStore::remove(const QString& value) {
    load();
    const auto isMeant = [&value](const LibraryItem& favorite) { return matches(favorite, value); };
    // Looked up before erasing, because the service needs the address and `value` may be a content
    // key. If nothing matches, `value` itself is taken for the address, so the service is told
    // even of what this machine does not have.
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
        // The loop has to end here, since `remove` has erased from the list that it walks through.
        return false;
    }
    return add(favorite);
}

// Exchanges the favourite in its place, so the order of the list stays. The service knows
// favourites by address, so for it this is a removal of the old one followed by an addition of the
// new one.
void FavoritesStore::changeAddress(const QString& contentKey, const QString& address) {
    load();
    for (LibraryItem& favorite : favorites_) {
        if (favorite.contentKey() != contentKey)
            continue;
        const QString oldAddress = addressOf(favorite);
        // This form lacks the mark of the service, which is right here: the service has not
        // accepted the new address yet.
        Json record = recordForServer(favorite);
        record["videoUrl"] = address;
        // Without this the content key built from the old address would stay with the new one.
        forgetDerivedKeys(record);
        const LibraryItem moved = LibraryItem::fromJson(std::move(record), clock_.now());
        favorite = moved;
        write();
        removeFromServer(oldAddress);
        addToServer(moved);
        return;
    }
}

// Collects the content keys first and changes afterwards, since both `remove` and `changeAddress`
// alter the list that is searched.
void FavoritesStore::joinSeries(const QString& title, const QString& playText) {
    QStringList shorter;
    for (const LibraryItem& favorite : load())
        if (favorite.title() == title && favorite.videoUrl() != playText &&
            continuesSeries(playText, favorite.videoUrl()))
            shorter.append(favorite.contentKey());
    // With favourites of 3 and 5 episodes and a play text of 7, the first is changed to the 7. The
    // second then finds that one present and is removed.
    for (const QString& key : shorter)
        if (isFavorite(playText))
            remove(key);
        else
            changeAddress(key, playText);
}

// Joins what a merge has brought together. It reads the list without `load`, so the caller must
// have loaded it for the current user.
void FavoritesStore::joinAllSeries() {
    QHash<QString, int> lists;
    // Counts the addresses with a '$' under each title. Titles with fewer than two are skipped
    // below, which spares comparing all favourites with each other.
    for (const LibraryItem& favorite : favorites_)
        lists[favorite.title()] += favorite.videoUrl().contains('$');
    // A copy, because `joinSeries` changes the list. Entries of the copy that were joined on the
    // way are passed over by `isFavorite`.
    const std::vector<LibraryItem> all = favorites_;
    for (const LibraryItem& favorite : all)
        if (lists[favorite.title()] > 1 && isFavorite(favorite))
            joinSeries(favorite.title(), favorite.videoUrl());
}

bool FavoritesStore::isFavorite(const QString& value) {
    return anyOf(load(), [&value](const LibraryItem& favorite) { return matches(favorite, value); });
}

bool FavoritesStore::isFavorite(const LibraryItem& item) {
    return anyOf(load(), [&item](const LibraryItem& favorite) { return favorite.isSameAs(item); });
}

// An empty value matches nothing, or it would hit any favourite that has no address.
bool FavoritesStore::matches(const LibraryItem& favorite, const QString& value) {
    return !value.isEmpty() && (favorite.videoUrl() == value || favorite.contentKey() == value);
}

QSet<QString> FavoritesStore::loadFavoriteKeys() {
    QSet<QString> keys;
    for (const LibraryItem& favorite : load())
        keys << addressOf(favorite) << favorite.contentKey();
    // A favourite without an address has put an empty text among the keys.
    keys.remove({});
    return keys;
}

QStringList FavoritesStore::removals() const {
    return preferences_.texts(userKey(preferences_, session_, removalsStoredAs)).value_or(QStringList());
}

void FavoritesStore::noteRemoval(const QString& address, bool isOpen) {
    QStringList addresses = removals();
    // Nothing is written when the note is already as wanted, which also keeps an address from
    // being listed twice.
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

// The removal is noted before it is sent. If sending fails, nobody is signed in, or the program
// ends first, the next synchronising finds the note.
void FavoritesStore::removeFromServer(const QString& address) {
    // Whoever was not signed in yet has nothing there, and the first user may have the same film.
    if (isKnownToServer(address) && loadedKey_ != storedAs)
        noteRemoval(address, true);
    tellServer({address, {}});
}

void FavoritesStore::tellServer(Change change) {
    if (!session_.isSignedIn() || !isKnownToServer(change.address))
        return;
    // The member is the end of the chain: whoever awaits it waits for everything told up to then.
    lastToldServer_ = tellServerAfter(lastToldServer_, std::move(change));
    pendingWork_.add(lastToldServer_);
}

// The parameters are values because the coroutine lives on after its caller has returned. The user
// is remembered before the wait, and a change queued for one user is not sent for another.
Task<> FavoritesStore::tellServerAfter(Task<> earlier, Change change) {
    const QString user = loadedKey_;
    co_await earlier;
    if (userKey(preferences_, session_, storedAs) == user)
        co_await send(std::move(change));
}

Task<> FavoritesStore::send(Change change) {
    const QString user = userKey(preferences_, session_, storedAs);
    const bool isRemoval = change.record.is_null();
    const QString what =
        isRemoval ? QStringLiteral("同步删除收藏到服务器") : QStringLiteral("同步收藏到服务器");
    QString path = isRemoval ? QStringLiteral("/api/favorites/remove") : QStringLiteral("/api/favorites/add");
    // An addition carries its record as the body. A removal puts the address into the query, or
    // into the body when its form there is longer than 2000 characters; the length counts after
    // encoding.
    ApiBody body;
    if (!isRemoval)
        body = change.record;
    else if (const QString query = formValue(change.address); query.size() <= longestInQuery)
        path += "?video_url=" + query;
    else
        body = Json{{"videoUrl", change.address}};
    // Stays false when the request fails with an exception too, so the steps below treat that like
    // a refusal.
    bool isAccepted = false;
    try {
        const HttpReply reply = co_await session_.sendAuthorized(path, isRemoval ? "DELETE" : "POST", body);
        isAccepted = reply.status == 200;
        if (!isAccepted)
            logLine(what + QStringLiteral("失败: ") + reply.text());
    } catch (const Failure& failure) {
        logLine(what + QStringLiteral("出错: ") + failure.message());
    } catch (const Cancelled&) {
        // The person has signed out. The next synchronising tells of it; what is queued behind goes on.
        co_return;
    }
    if (userKey(preferences_, session_, storedAs) != user)
        co_return;
    // A refused removal stays open, unless the film has become a favourite again meanwhile:
    // repeating it would then remove the new one.
    if (isRemoval)
        noteRemoval(change.address, !isAccepted && !isFavorite(change.address));
    // An accepted addition sets the mark by which `dropRemovedElsewhere` tells what was removed
    // there from what was never sent.
    if (isAccepted)
        noteOnServer(change.address, !isRemoval);
}

void FavoritesStore::noteOnServer(const QString& address, bool isThere) {
    load();
    for (LibraryItem& favorite : favorites_)
        if (addressOf(favorite) == address && isOnServer(favorite) != isThere) {
            favorite = markedAs(isThere, favorite, clock_.now());
            save();
        }
}

// Lets queued changes finish, repeats open removals, asks for the list, drops what is gone there,
// merges the rest, and sends the whole list back if the service lacks something. The list may
// change during each wait, so `before` and `sent` are copies from the moment of asking.
Task<> FavoritesStore::syncWithServer(MayRemove mayRemove) {
    load();
    const QString user = loadedKey_;
    const auto isSameUser = [this, user] { return userKey(preferences_, session_, storedAs) == user; };
    // What was changed just before has to reach the service first, and what did not reach it then. In its
    // turn: somebody may add the same film again meanwhile.
    co_await lastToldServer_;
    for (const QString& address : removals())
        tellServer({address, {}});
    // Waits for the repeated removals, so that the list asked for next no longer holds those that
    // were accepted.
    co_await lastToldServer_;
    if (!isSameUser())
        co_return;

    const std::vector<LibraryItem> before = load();
    Json fromServer = co_await askForList("GET", "/api/favorites", {});
    if (isSameUser())
        co_await dropRemovedElsewhere(fromServer, before, mayRemove);
    // Asked once more, because the step above may have waited for an answer of the person.
    if (!isSameUser())
        co_return;

    // First what is new there, or this machine would put its older records in its place.
    mergeServerFavorites(fromServer, before);
    const std::vector<LibraryItem> sent = load();
    Json records = Json::array();
    bool hasNews = false;
    for (const LibraryItem& favorite : sent)
        if (isKnownToServer(addressOf(favorite))) {
            // One favourite without the mark is enough to send them all; if each one has it, the
            // second request is spared.
            hasNews = hasNews || !isOnServer(favorite);
            records.push_back(recordForServer(favorite));
        }
    if (hasNews) {
        // All of them: a service may take what it gets for the whole list.
        fromServer = co_await askForList("POST", "/api/favorites/sync", records);
        if (!isSameUser())
            co_return;
        mergeServerFavorites(fromServer, sent);
    }
    // Last, because the shorter and the longer form of a series from two machines meet only in the
    // merged list. What this changes goes through the queue and is not awaited here.
    joinAllSeries();
}

Task<Json> FavoritesStore::askForList(QString method, QString path, Json body) {
    const ApiBody sent = body.is_null() ? ApiBody() : ApiBody(body);
    const HttpReply reply = co_await session_.sendAuthorized(path, method, sent);
    const Json answer = reply.json().value_or(Json());
    // Anything but a proper list is a failure. Taken for an empty list, it would look as if all
    // favourites had been removed there.
    if (reply.status != 200 || valueAt(answer, "code") != Json(1) || !valueAt(answer, "data").is_array())
        throw Failure(extractErrorDetail(reply, QStringLiteral("服务器没有接受（%1）").arg(reply.status)));
    co_return valueAt(answer, "data");
}

/// What the service had and has no more.
Task<> FavoritesStore::dropRemovedElsewhere(Json fromServer, std::vector<LibraryItem> before,
                                            MayRemove mayRemove) {
    const QString user = loadedKey_;
    // Only favourites with the mark can be missing, as the others have not been accepted there.
    // `moved` are those whose series the service has with more episodes, `missing` the rest.
    QSet<QString> there, moved, missing;
    for (const Json& record : fromServer)
        if (const QString address = textAt(record, "videoUrl").trimmed(); !address.isEmpty())
            there.insert(address);
    for (const LibraryItem& favorite : before)
        if (const QString address = addressOf(favorite); isOnServer(favorite) && !there.contains(address))
            (isContinuedIn(fromServer, favorite) ? moved : missing).insert(address);
    // While the service still names others, 3 missing ones go unasked and 4 need a yes. Without
    // `mayRemove` those 4 stay.
    bool mayGo = missing.size() <= (there.isEmpty() ? mostUnaskedOfAll : mostUnasked);
    if (!mayGo && mayRemove)
        mayGo = co_await mayRemove(int(missing.size()));
    if ((moved.isEmpty() && missing.isEmpty()) || userKey(preferences_, session_, storedAs) != user)
        co_return;
    load();
    // The list may have changed during the question, so the mark is checked again: a film added
    // anew and not yet accepted stays. Moved ones go without a question, since the merge brings
    // their longer form.
    std::erase_if(favorites_, [&](const LibraryItem& favorite) {
        const QString address = addressOf(favorite);
        return isOnServer(favorite) && (moved.contains(address) || (mayGo && missing.contains(address)));
    });
    // Missing ones that stay lose the mark. `syncWithServer` then sees them as news and sends them
    // again.
    for (LibraryItem& favorite : favorites_)
        if (missing.contains(addressOf(favorite)))
            favorite = markedAs(false, favorite, clock_.now());
    write();
}

void FavoritesStore::mergeServerFavorites(const Json& fromServer, const std::vector<LibraryItem>& before) {
    // Open removals count as known too, or a film that the service has not yet let go would come
    // back with its list.
    const QStringList removed = removals();
    QSet<QString> known(removed.begin(), removed.end());
    for (const LibraryItem& favorite : before)
        known.insert(addressOf(favorite));
    load();
    favorites_ = mergedFavorites(std::move(favorites_), fromServer, known, clock_.now());
    write();
}
