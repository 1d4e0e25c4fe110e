#pragma once

#include "service/people/favorites.h"
#include "service/people/watch_records.h"

/// What the demo account has marked and watched: a film, a series and evenings with friends.
void addDemoLibrary(Favorites& favorites, WatchRecords& watchRecords, qint64 userId, const QString& origin);
