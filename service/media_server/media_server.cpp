/*
 * Answers the requests of a media client for any number of pretend servers, told apart by the name
 * in the address. The constructor registers the routes; for each request, route finds out who asks
 * and which library is meant, packs both into a Question and calls the handler. signIn issues the
 * tokens that personOf later looks up, so most routes work only after it. Libraries are shared by
 * everybody on a server, while positions and favorites are kept apart in watched_ and merged into
 * copies of the items by withUserData.
 */
#include "service/media_server/media_server.h"

#include "service/content/media.h"

#include <QRegularExpression>
#include <QUuid>

namespace {

QString passwordAt(const QString& server, const QString& name) {
    // A null string equals an empty one in Qt, so guest may send an empty password or leave the
    // field out.
    if (name == QLatin1String("guest"))
        return {};
    return QStringLiteral("kivora-") + (server == QLatin1String("home") ? QStringLiteral("demo") : server);
}

bool isOfType(const QJsonObject& item, const QStringList& types) {
    return types.isEmpty() || types.contains(item["Type"].toString());
}

// Progress is measured against the 24-second film that is really sent, 240,000,000 ticks, not
// against an item's RunTimeTicks. Being a double, it keeps the divisions from truncating.
constexpr double wholeTicks = FilmLibrary::filmSeconds * 10'000'000.0;

/// The part of a list that the request asks for.
QJsonObject page(const QList<QJsonObject>& all, const Request& request) {
    // A missing, negative or malformed StartIndex becomes 0, so the index never starts below the
    // list.
    const qsizetype start = request.query.value("StartIndex").toUInt();
    const qsizetype limit = request.query.value("Limit", "100").toLongLong();
    QJsonArray shown;
    // The end is cut to the list: with 20,000 items, start 19,950 and limit 100, the last 50 are
    // shown. The total still counts the whole list, so a client knows how far it can page.
    for (qsizetype index = start; index < std::min(all.size(), start + limit); ++index)
        shown.append(all[index]);
    return {{"Items", shown}, {"TotalRecordCount", all.size()}};
}

} // namespace

MediaServer::MediaServer(HttpServer& server, QString mediaFolder)
    : mediaFolder_(std::move(mediaFolder)) {
    // Routes marked with this need no token. Their handlers get a person with a server but no
    // name, so they must not look up anything watched.
    constexpr bool forAll = true;
    route(server, "POST", "/Users/AuthenticateByName", &MediaServer::signIn, forAll);
    route(server, "GET", "/emby/System/Info/Public", &MediaServer::publicInfo, forAll);
    route(server, "GET", "/Branding/Logo", &MediaServer::logo, forAll);
    route(server, "GET", "/Items/{}/Images/{}", &MediaServer::picture, forAll);
    route(server, "POST", "/Sessions/Logout", &MediaServer::signOut);
    route(server, "GET", "/Users/{}", &MediaServer::user);
    route(server, "GET", "/Users/{}/Views", &MediaServer::views);
    route(server, "GET", "/Users/{}/Items/Latest", &MediaServer::latest);
    route(server, "GET", "/Users/{}/Items/Resume", &MediaServer::resume);
    route(server, "GET", "/Users/{}/Items", &MediaServer::items);
    route(server, "GET", "/Users/{}/Items/{}", &MediaServer::item);
    route(server, "GET", "/Users/{}/Items/{}/UserData", &MediaServer::userData);
    route(server, "POST", "/Users/{}/FavoriteItems/{}", &MediaServer::setFavorite);
    route(server, "DELETE", "/Users/{}/FavoriteItems/{}", &MediaServer::setFavorite);
    route(server, "GET", "/Shows/NextUp", &MediaServer::nextUp);
    route(server, "GET", "/Shows/{}/Seasons", &MediaServer::children);
    route(server, "GET", "/Shows/{}/Episodes", &MediaServer::children);
    route(server, "GET", "/Items/{}/Similar", &MediaServer::similar);
    route(server, "POST", "/Items/{}/PlaybackInfo", &MediaServer::playbackInfo);
    route(server, "POST", "/Sessions/Playing", &MediaServer::played);
    route(server, "POST", "/Sessions/Playing/Progress", &MediaServer::played);
    route(server, "POST", "/Sessions/Playing/Stopped", &MediaServer::played);
    route(server, "GET", "/emby/videos/{}/original.mkv", &MediaServer::film);
    route(server, "GET", "/emby/Videos/{}/stream", &MediaServer::film);
    route(server, "GET", "/emby/Videos/{}/{}/Subtitles/{}/{}", &MediaServer::subtitle);

    // Gives demo favorites and begun films from the start. No library exists yet, so the ids are
    // not checked here and must match those FilmLibrary generates.
    const Person demo{"home", "demo"};
    for (const char* film : {"1001", "1004", "1007", "201", "203"})
        watchedBy(demo, film).isFavorite = true;
    int seconds = 5;
    // The positions come to 8, 11, 14 and 17 seconds, all well inside the 24-second film.
    for (const char* film : {"1000", "e201-1-3", "1005", "1003"})
        watchedBy(demo, film).positionTicks = (seconds += 3) * 10'000'000;
}

void MediaServer::route(HttpServer& server, const char* method, const char* path, Answer answer,
                        bool isForAll) {
    // Argument 0 is the server's name. Below /Users/{} argument 1 is the user and 2 the item;
    // elsewhere 1 is the item. Where the address has no such part, value() gives an empty string
    // instead of failing.
    const bool hasUser = QByteArray(path).startsWith("/Users/{}");
    const QByteArray whole = QByteArray("/media-server/{}") + path;
    // The handler keeps this, so the MediaServer must outlive every request the server may still
    // pass on.
    server.route(method, whole.constData(), [this, answer, isForAll, hasUser](Request request) {
        const QStringList& arguments = request.arguments;
        // The token decides who asks; the user in the address is not compared with it. This comes
        // before library(), so a request refused here builds no library.
        const Person person = isForAll ? Person{arguments[0], {}} : personOf(request);
        const Question question{library(arguments[0]), person, request, arguments.value(hasUser ? 2 : 1)};
        Completer<Reply> done;
        // Handlers run to the end right here, so the task is already complete when it is returned.
        done.complete((this->*answer)(question));
        return done.task();
    });
}

const FilmLibrary& MediaServer::library(const QString& server) {
    // Builds the library at the first request for a name and reuses it afterwards. A std::map
    // never moves its elements, so the reference in a Question stays valid when other servers are
    // added.
    return libraries_.try_emplace(server, server).first->second;
}

MediaServer::Person MediaServer::personOf(const Request& request) const {
    static const QRegularExpression inHeader("Token=\"([^\"]*)\"");
    QString token = inHeader.match(request.headers.value("x-emby-authorization")).captured(1);
    // The query is the fallback for requests that have no token in the header, such as addresses
    // opened directly by a player.
    if (token.isEmpty())
        token = request.query.value("api_key");
    const auto person = people_.constFind(token);
    // A token counts only on the server that issued it: one from "home" gets 401 on any other
    // name.
    if (person == people_.cend() || person->server != request.arguments[0])
        throw Refusal(401, QStringLiteral("Access token is invalid or expired."));
    return *person;
}

Reply MediaServer::signIn(const Question& question) {
    const QJsonObject given = question.request.json();
    const QString name = given["Username"].toString();
    const QString& server = question.person.server;
    const QByteArray client = question.request.headers.value("x-emby-authorization");
    // Checked before the password, so this client gets 403 even with the right one.
    if (server == QLatin1String("study") && client.contains("Client=\"Emby Web\""))
        throw Refusal(403, QStringLiteral("This client is not allowed."));
    if ((name != QLatin1String("demo") && name != QLatin1String("guest")) ||
        given["Pw"].toString() != passwordAt(server, name))
        throw Refusal(401, QStringLiteral("Invalid username or password entered."));
    const QString token = QUuid::createUuid().toString(QUuid::Id128);
    // Each sign-in adds a token and leaves earlier ones valid. What was watched hangs on the name,
    // not the token, so all sessions of one user share it.
    people_.insert(token, {server, name});
    return QJsonObject{{"AccessToken", token}, {"User", QJsonObject{{"Id", name}, {"Name", name}}}};
}

Reply MediaServer::signOut(const Question& question) {
    // Looks for each known token in the whole header, without parsing it. Positions and favorites
    // stay for the next sign-in.
    people_.removeIf([&question](const auto& entry) {
        return question.request.headers.value("x-emby-authorization").contains(entry.key().toUtf8());
    });
    return QJsonObject();
}

Reply MediaServer::user(const Question& question) {
    return QJsonObject{{"Id", question.person.name}, {"Name", question.person.name}};
}

Reply MediaServer::publicInfo(const Question& question) {
    return QJsonObject{{"ServerName", question.library.serverName()}, {"Version", "4.8.10.0"}};
}

Reply MediaServer::views(const Question& question) {
    return QJsonObject{{"Items", question.library.libraries()}};
}

Reply MediaServer::latest(const Question& question) {
    const QString parent = question.request.query.value("ParentId");
    const int limit = question.request.query.value("Limit").toInt();
    QJsonArray newest;
    const QList<QJsonObject>& all = question.library.items();
    // Newest means added last, not the latest DateCreated. At home, without a parent, this gives
    // the two videos, then series 203, 202 and 201, then the films from the last one back. A
    // missing Limit counts as 0 and gives an empty list.
    for (auto item = all.rbegin(); item != all.rend() && newest.size() < limit; ++item)
        if (isOfType(*item, {"Movie", "Series", "Video"}) &&
            (parent.isEmpty() || (*item)["ParentId"] == parent))
            newest.append(withUserData(*item, question.person));
    return newest;
}

Reply MediaServer::resume(const Question& question) {
    QJsonArray begun;
    for (const QJsonObject& item :
         question.library.items().first(std::min<qsizetype>(200, question.library.items().size())))
        if (watchedBy(question.person, item["Id"].toString()).positionTicks > 0)
            begun.append(withUserData(item, question.person));
    return QJsonObject{{"Items", begun}};
}

Reply MediaServer::items(const Question& question) {
    const auto& query = question.request.query;
    const QStringList types = query.value("IncludeItemTypes").split(',', Qt::SkipEmptyParts);
    const QString parent = query.value("ParentId");
    const QString term = query.value("SearchTerm");
    const bool isFavorite = query.value("Filters") == QLatin1String("IsFavorite");
    QList<QJsonObject> found;
    // A search also matches SeriesName, so the name of a series finds its episodes too. The
    // favorite test stands last, so it runs only for items that passed all the others.
    for (const QJsonObject& item : question.library.items())
        if (isOfType(item, types) && (parent.isEmpty() || item["ParentId"] == parent) &&
            (term.isEmpty() || item["Name"].toString().contains(term, Qt::CaseInsensitive) ||
             item["SeriesName"].toString().contains(term, Qt::CaseInsensitive)) &&
            (!isFavorite || watchedBy(question.person, item["Id"].toString()).isFavorite))
            found.append(item);
    const QString key = query.value("SortBy") == QLatin1String("SortName") ? "Name" : query.value("SortBy");
    // A SortBy with several keys leaves the library's order. Without SortBy no item has the key,
    // all compare equal, and the stable sort keeps that order as well. Numbers missing from an
    // item count as 0.
    if (!key.contains(','))
        std::ranges::stable_sort(found, [&key](const QJsonObject& one, const QJsonObject& other) {
            return one[key].isString() ? one[key].toString() < other[key].toString()
                                       : one[key].toDouble() < other[key].toDouble();
        });
    // Reverses ties too, and also a list that was not sorted: several keys with Descending put the
    // item added last first.
    if (query.value("SortOrder") == QLatin1String("Descending"))
        std::ranges::reverse(found);
    // Paging comes after filtering and sorting, so the total counts all matches. User data is
    // added only to the items shown, not to the whole library.
    QJsonObject answer = page(found, question.request);
    QJsonArray shown;
    for (const QJsonValue& item : answer["Items"].toArray())
        shown.append(withUserData(item.toObject(), question.person));
    answer["Items"] = shown;
    return answer;
}

Reply MediaServer::item(const Question& question) {
    QJsonObject item = question.library.find(question.item);
    // Must come before People is added, since the object would no longer be empty then.
    if (item.isEmpty())
        throw Refusal(404, QStringLiteral("Not found"));
    item["People"] = FilmLibrary::people();
    return withUserData(item, question.person);
}

Reply MediaServer::userData(const Question& question) {
    const QJsonObject item = withUserData(question.library.find(question.item), question.person);
    // Only a begun item has an answer here; a favorite at position 0 gets 404 like an unknown id.
    if (item["UserData"]["PlaybackPositionTicks"].toInteger() == 0)
        throw Refusal(404, QStringLiteral("Not found"));
    return item["UserData"].toObject();
}

Reply MediaServer::nextUp(const Question& question) {
    QJsonArray next;
    // A fixed choice that does not depend on what was watched; the first follows the episode
    // preset for demo. Servers without these series get an empty list.
    for (const char* id : {"e201-1-4", "e202-1-1", "e203-2-1"})
        if (const QJsonObject episode = question.library.find(id); !episode.isEmpty())
            next.append(withUserData(episode, question.person));
    return QJsonObject{{"Items", next}};
}

Reply MediaServer::children(const Question& question) {
    // Serves both routes, told apart by the end of the path. Seasons and episodes both carry
    // SeriesId, so the type must be tested as well. Episodes of all seasons come together, in
    // library order.
    const bool areSeasons = question.request.path.endsWith("/Seasons");
    QJsonArray found;
    for (const QJsonObject& item : question.library.items())
        if (item["SeriesId"] == question.item && isOfType(item, {areSeasons ? "Season" : "Episode"}))
            found.append(withUserData(item, question.person));
    return QJsonObject{{"Items", found}};
}

Reply MediaServer::similar(const Question& question) {
    const QJsonObject item = question.library.find(question.item);
    QJsonArray found;
    // Takes the first ten others of the same type: for film 1000 these are 1001 to 1010. An
    // unknown id has no type and matches nothing.
    for (const QJsonObject& other : question.library.items())
        if (other["Type"] == item["Type"] && other["Id"] != item["Id"] && found.size() < 10)
            found.append(other);
    return QJsonObject{{"Items", found}};
}

Reply MediaServer::playbackInfo(const Question& question) {
    const QJsonArray streams{
        QJsonObject{{"Type", "Video"}, {"Index", 0}, {"Codec", "h264"}, {"DisplayTitle", "720p H264"}},
        QJsonObject{{"Type", "Audio"},
                    {"Index", 1},
                    {"Codec", "aac"},
                    {"Language", "chi"},
                    {"DisplayTitle", "国语 AAC stereo"},
                    {"IsDefault", true}},
        QJsonObject{{"Type", "Subtitle"},
                    {"Index", 2},
                    {"Codec", "subrip"},
                    {"Language", "chi"},
                    {"DisplayTitle", "中文 (SUBRIP)"},
                    {"IsExternal", true},
                    {"IsDefault", true}},
        QJsonObject{{"Type", "Subtitle"},
                    {"Index", 3},
                    {"Codec", "subrip"},
                    {"Language", "eng"},
                    {"DisplayTitle", "English (SUBRIP)"},
                    {"IsExternal", true}}};
    // Every item gets the same description, as film() always sends the same file. Size and Bitrate
    // fit its length, 765,916 * 8 / 24 being about 255,300, so change them together with the film
    // and filmSeconds.
    const QJsonObject source{{"Id", "source" + question.item},
                             {"Container", "mp4"},
                             {"Name", "720p"},
                             {"Size", 765916},
                             {"Bitrate", 255000},
                             {"MediaStreams", streams}};
    return QJsonObject{{"MediaSources", QJsonArray{source}}, {"PlaySessionId", "1"}};
}

Reply MediaServer::setFavorite(const Question& question) {
    // POST and DELETE share this handler; anything but POST clears the mark.
    watchedBy(question.person, question.item).isFavorite = question.request.method == "POST";
    return QJsonObject{{"IsFavorite", question.request.method == "POST"}};
}

Reply MediaServer::played(const Question& question) {
    const QJsonObject report = question.request.json();
    const qint64 position = report["PositionTicks"].toInteger();
    // Who has seen it to the end begins anew next time.
    const bool isSeen = question.request.path.endsWith("/Stopped") && double(position) > 0.9 * wholeTicks;
    watchedBy(question.person, report["ItemId"].toString()).positionTicks = isSeen ? 0 : position;
    return QJsonObject();
}

Reply MediaServer::picture(const Question& question) {
    // The kind of picture in the address is not used, so an item's poster and backdrop are the
    // same file.
    const QString name = question.library.pictureOf(question.item);
    if (name.isEmpty())
        throw Refusal(404, QStringLiteral("Not found"));
    return fileReply(mediaFolder_ + '/' + name, question.request);
}

Reply MediaServer::logo(const Question&) { throw Refusal(404, QStringLiteral("Not found")); }

Reply MediaServer::film(const Question& question) {
    return fileReply(mediaFolder_ + "/lake.mp4", question.request);
}

Reply MediaServer::subtitle(const Question& question) {
    // Argument 3 is the stream index, which must match the one playbackInfo gives the English
    // subtitles. Any other index gets the Chinese text.
    const bool isEnglish = question.request.arguments.value(3) == QLatin1String("3");
    Reply reply;
    reply.type = "application/x-subrip; charset=utf-8";
    reply.body =
        QStringLiteral("1\n00:00:01,000 --> 00:00:08,000\n%1\n\n2\n00:00:09,000 --> 00:00:20,000\n%2\n")
            .arg(isEnglish ? "The lake is quiet tonight." : "今晚的湖很安静。",
                 isEnglish ? "Keep the light on." : "把灯留着。")
            .toUtf8();
    return reply;
}

MediaServer::Watched& MediaServer::watchedBy(const Person& person, const QString& item) {
    // Adds a default entry if there is none, so it serves for writing too. Use the reference at
    // once, as a later insertion may move the entries.
    return watched_[person.server + '/' + person.name + '/' + item];
}

// Takes the item by value, so one user's data never gets into the shared library.
QJsonObject MediaServer::withUserData(QJsonObject item, const Person& person) {
    // The key must be put together exactly as in watchedBy. Unlike there, value() adds no entry
    // for an item nobody has touched.
    const Watched watched = watched_.value(person.server + '/' + person.name + '/' + item["Id"].toString());
    item["UserData"] = QJsonObject{{"PlaybackPositionTicks", watched.positionTicks},
                                   {"PlayedPercentage", 100 * double(watched.positionTicks) / wholeTicks},
                                   {"IsFavorite", watched.isFavorite}};
    return item;
}
