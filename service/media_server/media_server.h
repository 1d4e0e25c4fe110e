#pragma once

#include "service/common/http_server.h"
#include "service/media_server/film_library.h"

#include <map>

/// Plays somebody's media servers at home, for demos and tests: "/media-server/home" is one, and so is every
/// other name in its place. What people watch and like there lasts as long as the service runs.
///
/// "demo" signs in at home with "kivora-demo", "guest" without a password; elsewhere "demo" has "kivora-" and
/// the server's name. The server "study" refuses clients that call themselves "Emby Web".
class MediaServer {
public:
    MediaServer(HttpServer& server, QString mediaFolder);

private:
    struct Person {
        QString server;
        QString name;
    };
    struct Watched {
        qint64 positionTicks = 0;
        bool isFavorite = false;
    };
    /// Each handler gets the library of the server that was asked, and who asks.
    struct Question {
        const FilmLibrary& library;
        Person person;
        Request request;
        /// What stood at a {} after the server's name, and after the user's where the address has one.
        QString item;
    };
    using Answer = Reply (MediaServer::*)(const Question&);

    void route(HttpServer& server, const char* method, const char* path, Answer answer,
               bool isForAll = false);
    const FilmLibrary& library(const QString& server);
    Person personOf(const Request& request) const;

    Reply signIn(const Question& question);
    Reply signOut(const Question& question);
    Reply user(const Question& question);
    Reply publicInfo(const Question& question);
    Reply views(const Question& question);
    Reply latest(const Question& question);
    Reply resume(const Question& question);
    Reply items(const Question& question);
    Reply item(const Question& question);
    Reply userData(const Question& question);
    Reply nextUp(const Question& question);
    Reply children(const Question& question);
    Reply similar(const Question& question);
    Reply playbackInfo(const Question& question);
    Reply setFavorite(const Question& question);
    Reply played(const Question& question);
    Reply picture(const Question& question);
    Reply logo(const Question& question);
    Reply film(const Question& question);
    Reply subtitle(const Question& question);

    Watched& watchedBy(const Person& person, const QString& item);
    QJsonObject withUserData(QJsonObject item, const Person& person);

    QString mediaFolder_;
    std::map<QString, FilmLibrary> libraries_;
    QHash<QString, Person> people_;
    QHash<QString, Watched> watched_;
};
