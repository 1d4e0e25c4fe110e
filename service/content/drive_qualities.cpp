/*
 * Connects the drive to the addresses of rooms and lets a member ask for a film in a quality of
 * their own. Both ways lead through addressOf, where an empty result means that the source is not
 * the drive's and that someone else's address is to be used. The constructor wraps the newAddress
 * handler it finds, so handlers meant as its fallback must be set before it runs.
 */
#include "service/content/drive_qualities.h"

DriveQualities::DriveQualities(HttpServer& server, Sessions& sessions, Rooms& rooms, RoomAddresses& addresses,
                               const QuarkDrive& drive)
    : sessions_(sessions)
    , rooms_(rooms)
    , drive_(drive) {
    server.route("POST", "/rooms/{}/quark/playback", this, &DriveQualities::playback);
    // others is a copy of the previous handler, taken before the assignment; calling
    // addresses.newAddress inside would only call this lambda again. The handlers hold this, so
    // the object must live as long as they can be called.
    addresses.newAddress = [this, others = addresses.newAddress](const QJsonObject& content, int episode,
                                                                 const Request& request) {
        const QString address = addressOf(listOf(content["base_url"]).at(episode).toString(), {}, request);
        return address.isEmpty() ? others(content, episode, request) : address;
    };
    addresses.hasRunOut = [this](const QString& address) { return drive_.hasRunOut(address); };
    addresses.newFileAddress = [this](const QString& fid, const Request& request) {
        return drive_.has(fid) ? drive_.playAddress(originOf(request), fid, "original") : QString();
    };
}

Reply DriveQualities::playback(Request request) {
    const qint64 room = rooms_.enter(request.arguments[0], sessions_.user(request).id).roomId;
    const QJsonObject content = rooms_.content(room);
    const QJsonObject body = request.json();
    const int episode = body["episode"].toInt();
    const QString source = body["source"].toString();
    // The room may have moved to another film since the client last looked. The source it names
    // has to match the episode, or it would get an address for something it did not ask for.
    if (listOf(content["base_url"]).at(episode) != source)
        throw Refusal(409, QStringLiteral("视频来源已变化"));
    const QString wanted = body["quality"].toString();
    // "follow" is no quality of its own; it is turned into "super", which the answer then reports
    // as the resolution.
    const QString quality = wanted == "follow" ? QStringLiteral("super") : wanted;
    QString url = addressOf(source, quality, request);
    // For a source outside the drive the room's own address is used, with the wish appended:
    // "high" gives an address ending in "?quality=high".
    if (url.isEmpty())
        url = listOf(content["video_urls"]).at(episode)["url"].toString() + "?quality=" + quality;
    const QString file = drive_.fileOf(source);
    QJsonArray offered;
    for (const QString& one :
         file.isEmpty() ? QStringList{"4k", "super", "high", "normal"} : drive_.qualities(file))
        offered.append(QJsonObject{{"resolution", one}});
    return QJsonObject{{"source", source},      {"url", url},           {"headers", content["headers"]},
                       {"resolution", quality}, {"qualities", offered}, {"valid_for_seconds", 60}};
}

QString DriveQualities::addressOf(const QString& source, QString quality, const Request& request) const {
    const QString file = drive_.fileOf(source);
    if (file.isEmpty())
        return {};
    if (quality.isEmpty())
        quality = source.section("resolution=", 1);
    return drive_.playAddress(originOf(request), file, quality);
}
