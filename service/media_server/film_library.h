#pragma once

#include <QHash>
#include <QJsonArray>
#include <QJsonObject>

/// The films and series of one media server, as its protocol describes them. All of them play the same short
/// film.
class FilmLibrary {
public:
    /// "home" has films, series with seasons and family videos; "archive" twenty thousand films; any other
    /// name a few films only.
    explicit FilmLibrary(const QString& server);

    const QString& serverName() const { return serverName_; }
    const QJsonArray& libraries() const { return libraries_; }
    const QList<QJsonObject>& items() const { return items_; }
    /// Empty when there is none with that id.
    QJsonObject find(const QString& id) const;
    /// The name of a picture in the service's media folder; empty when the item has none.
    QString pictureOf(const QString& id) const;

    /// Who made any of the films.
    static QJsonArray people();

    static constexpr qint64 filmSeconds = 24;

private:
    QJsonObject& add(const QString& id, const QString& type, const QString& name, const QString& parent,
                     const QString& cover);
    void addFilms(const QString& parent, int count);
    void addSeries(const QString& id, const QString& name, const QString& cover, const QList<int>& seasons);

    QString serverName_;
    QJsonArray libraries_;
    QList<QJsonObject> items_;
    QHash<QString, qsizetype> places_;
    QHash<QString, QString> pictures_;
};
