#pragma once

#include "app/web_pages/search_log.h"

#include <QDateTime>

/// What an anime page has done to find a video, and what kind of news each line is.
class AnimeLog : public SearchLog {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to an AnimePlayerPage")

public:
    enum Kind { Error, Success, Progress, Search, Other };
    Q_ENUM(Kind)

    using SearchLog::SearchLog;

    void add(const QDateTime& time, const QString& message);
    /// The first link in a line; empty when it has none.
    static QString linkIn(const QString& line);
    static Kind kindOf(const QString& line);

    QVariant data(const QModelIndex& index, int role) const override;
    QHash<int, QByteArray> roleNames() const override { return {{LineRole, "line"}, {KindRole, "kind"}}; }

private:
    enum { KindRole = FurtherRole };
};
