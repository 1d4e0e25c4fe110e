#pragma once

#include "app/core/auth_session.h"
#include "app/library/library_item.h"

#include <functional>

class Clock;

/// The signed-in user's favourites of every source, in the order they were added. Each change is one step
/// here and then told to the service, one after the other, so that the last one holds there too. What the
/// service has not heard of, it is told with the next synchronising.
class FavoritesStore : public QObject {
    Q_OBJECT

public:
    FavoritesStore(Preferences& preferences, AuthSession& session, PendingWork& pendingWork, Clock& clock);

    /// Reads them without holding up the screen, as pages do that show them all; `load` is quick afterwards.
    Task<> prepare();
    const std::vector<LibraryItem>& load();

    /// False when it is a favourite already.
    bool add(const Json& favorite);
    /// `value` is an address or a content key.
    void remove(const QString& value);
    /// True when it is a favourite now.
    bool toggleFavorite(const Json& favorite);

    /// The play text of a series changes with each new episode: its favourites with a shorter one become one
    /// with this. There are several where it was opened on several machines as it grew.
    void joinSeries(const QString& title, const QString& playText);

    bool isFavorite(const QString& value);
    bool isFavorite(const LibraryItem& item);
    static bool matches(const LibraryItem& favorite, const QString& value);
    /// The address and the content key of each favourite.
    QSet<QString> loadFavoriteKeys();

    /// Whether so many favourites may go.
    using MayRemove = std::function<Task<bool>(int count)>;
    /// Makes the lists of this machine and of the service one, where a removal on either side counts. Fails
    /// with a text for the user. A service that lacks more than a few may have lost them, so the user is
    /// asked then: what is to stay, or when nobody can be asked, is sent there again.
    Task<> syncWithServer(MayRemove mayRemove = {});
    /// `before` are the favourites as they were when the service was asked: what was added or removed since
    /// then stays so.
    void mergeServerFavorites(const Json& fromServer, const std::vector<LibraryItem>& before);

signals:
    /// Also when another user has signed in.
    void changed();

private:
    /// What the service is told of one favourite: its record, or null when it was removed.
    struct Change {
        QString address;
        Json record;
    };

    std::vector<LibraryItem> read(const QString& key) const;
    void takeOverLeftBehind();
    void write();
    void save();
    void changeAddress(const QString& contentKey, const QString& address);
    void joinAllSeries();
    void addToServer(const LibraryItem& favorite);
    void removeFromServer(const QString& address);
    void tellServer(Change change);
    Task<> tellServerAfter(Task<> earlier, Change change);
    Task<> send(Change change);
    void noteOnServer(const QString& address, bool isThere);
    Task<Json> askForList(QString method, QString path, Json body);
    Task<> dropRemovedElsewhere(Json fromServer, std::vector<LibraryItem> before, MayRemove mayRemove);

    /// Addresses whose removal the service has not accepted yet.
    QStringList removals() const;
    void noteRemoval(const QString& address, bool isOpen);

    Preferences& preferences_;
    AuthSession& session_;
    PendingWork& pendingWork_;
    Clock& clock_;
    QString loadedKey_;
    std::vector<LibraryItem> favorites_;
    Task<> lastToldServer_ = readyTask();
};
