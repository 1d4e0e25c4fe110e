#pragma once

#include "app/core/auth_session.h"
#include "app/library/library_item.h"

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

    /// What plays it has another address now.
    void changeAddress(const QString& contentKey, const QString& address);

    bool isFavorite(const QString& value);
    bool isFavorite(const LibraryItem& item);
    static bool matches(const LibraryItem& favorite, const QString& value);
    /// The address and the content key of each favourite.
    QSet<QString> loadFavoriteKeys();

    /// Makes the lists of this machine and of the service one, where a removal on either side counts. Fails
    /// with a text for the user.
    Task<> syncWithServer();
    /// `sent` are the favourites that the service knew of when it answered: what was added or removed since
    /// then stays so.
    void mergeServerFavorites(const Json& fromServer, const std::vector<LibraryItem>& sent);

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
    void addToServer(const LibraryItem& favorite);
    void removeFromServer(const QString& address);
    void tellServer(Change change);
    Task<> tellServerAfter(std::optional<Task<>> earlier, Change change);
    Task<> send(Change change);
    void noteOnServer(const QString& address);
    Task<Json> askForList(QString method, QString path, Json body);
    void dropRemovedElsewhere(const Json& fromServer, const QSet<QString>& known);

    /// Addresses whose removal the service has not accepted yet.
    QStringList removals() const;
    void noteRemoval(const QString& address, bool isOpen);

    Preferences& preferences_;
    AuthSession& session_;
    PendingWork& pendingWork_;
    Clock& clock_;
    QString loadedKey_;
    std::vector<LibraryItem> favorites_;
    std::optional<Task<>> lastToldServer_;
};
