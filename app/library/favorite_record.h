#pragma once

#include "app/library/library_item.h"

#include <QSet>

// What favourites have to do with the service, which knows each by its address.

QString addressOf(const LibraryItem& favorite);
/// A path of this machine means nothing there.
bool isKnownToServer(const QString& address);

/// The service has it: once it is missing there, somebody has removed it.
bool isOnServer(const LibraryItem& favorite);
LibraryItem markedAs(bool isOnServer, const LibraryItem& favorite, const QDateTime& now);
Json recordForServer(const LibraryItem& favorite);

/// Derived keys follow from the others, and are wrong where these were incomplete.
void forgetDerivedKeys(Json& record);

/// The list of the service in its order, with what this machine knows beyond it; at the end what only this
/// machine has. `known` are the addresses that it knew when the service was asked: those that it has no more
/// were removed since.
std::vector<LibraryItem> mergedFavorites(std::vector<LibraryItem> local, const Json& fromServer,
                                         const QSet<QString>& known, const QDateTime& now);
