#pragma once

#include "service/content/pictures.h"
#include "service/people/couples.h"

/// What a couple has in common: moments that either recorded, films that both watched in one room on the same
/// day, and the favourites of both.
class CoupleMemories {
public:
    CoupleMemories(HttpServer& server, Database& database, Couples& couples, Pictures& pictures);

    void addMoment(qint64 coupleId, qint64 userId, const QString& photo, const QString& date,
                   const QString& caption);

private:
    Reply timeline(Request request);
    Reply record(Request request);
    Reply remove(Request request);
    Reply favorites(Request request);
    Reply films(Request request);

    QList<QVariantMap> filmsOf(const Couples::Pair& pair, const QString& oneFor) const;
    QJsonObject partnerOf(const Couples::Pair& pair) const;

    Database& database_;
    Couples& couples_;
    Pictures& pictures_;
};
