#pragma once

#include "service/rooms/rooms.h"
#include "service/rooms/screenings.h"

/// The accounts beside demo and xiaoyu that fill the lists of a demo.
QStringList demoNeighbours();

/// Rooms of every kind, their own and other people's, and an evening's screenings. `neighbours` are the ids
/// of those accounts. Some of their rooms look as if somebody were in them.
void addDemoRooms(Database& database, Rooms& rooms, Screenings& screenings, qint64 demo,
                  const QList<qint64>& neighbours, const QString& origin);
