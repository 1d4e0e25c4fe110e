#pragma once

#include "service/people/couple_memories.h"
#include "service/people/favorites.h"

/// "demo" and "xiaoyu" with a year behind them, "moon" whom somebody has asked, "ahang" and "linlin" who have
/// just broken up, and others for the ranking. Adds them once.
void addDemoCouples(Database& database, Couples& couples, CoupleMemories& memories, Favorites& favorites,
                    const QString& origin);
