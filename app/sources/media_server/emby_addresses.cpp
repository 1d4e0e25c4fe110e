#include "app/sources/media_server/emby_addresses.h"

#include "platform/text/url_text.h"

namespace {

/// Nothing at all while nobody is signed in.
QString addressOf(const EmbyAddresses& at, const QString& path, const QStringList& query) {
    return at.server.isEmpty() ? QString() : at.server + path + '?' + query.join('&');
}

QString keyOf(const EmbyAddresses& at) { return QStringLiteral("api_key=") + queryComponent(at.accessToken); }

} // namespace

QString EmbyAddresses::itemImage(const QString& itemId, const char* type, int maxHeight, int maxWidth,
                                 const QString& tag) const {
    QStringList query;
    if (!accessToken.isEmpty())
        query.append(keyOf(*this));
    if (maxWidth > 0)
        query.append(QStringLiteral("maxWidth=%1").arg(maxWidth));
    query.append(QStringLiteral("maxHeight=%1").arg(maxHeight));
    query.append(QStringLiteral("quality=90"));
    if (!tag.isEmpty())
        query.append(QStringLiteral("tag=") + queryComponent(tag));
    return addressOf(*this, QStringLiteral("/Items/%1/Images/%2").arg(queryComponent(itemId), type), query);
}

QString EmbyAddresses::portrait(const QString& personId) const {
    if (personId.isEmpty())
        return {};
    return addressOf(*this, QStringLiteral("/Items/%1/Images/Primary").arg(queryComponent(personId)),
                     {QStringLiteral("maxHeight=200"), QStringLiteral("quality=90")});
}

QString EmbyAddresses::serverLogo() const {
    if (server.isEmpty() || accessToken.isEmpty())
        return server.isEmpty() ? QString() : brandingLogoUrl(server);
    const QString logo = brandingLogoUrl(server);
    return logo + (logo.contains('?') ? '&' : '?') + keyOf(*this);
}

QString EmbyAddresses::originalFile(const QString& itemId, const QString& mediaSourceId,
                                    const QDateTime& now) const {
    return addressOf(*this, QStringLiteral("/emby/videos/%1/original.mkv").arg(queryComponent(itemId)),
                     {QStringLiteral("MediaSourceId=") + queryComponent(mediaSourceId),
                      QStringLiteral("PlaySessionId=%1").arg(now.toMSecsSinceEpoch()), keyOf(*this)});
}

QString EmbyAddresses::staticStream(const QString& itemId, const QString& mediaSourceId,
                                    const QString& container) const {
    return addressOf(*this, QStringLiteral("/emby/Videos/%1/stream").arg(queryComponent(itemId)),
                     {QStringLiteral("MediaSourceId=") + queryComponent(mediaSourceId),
                      QStringLiteral("Container=") + queryComponent(container), QStringLiteral("Static=true"),
                      keyOf(*this)});
}

QString EmbyAddresses::subtitle(const QString& itemId, const QString& mediaSourceId, qint64 index,
                                const QString& format) const {
    return addressOf(*this,
                     QStringLiteral("/emby/Videos/%1/%2/Subtitles/%3/Stream.%4")
                         .arg(queryComponent(itemId), queryComponent(mediaSourceId))
                         .arg(index)
                         .arg(format),
                     {keyOf(*this)});
}

QString brandingLogoUrl(const QString& server) {
    return (server.endsWith('/') ? server.chopped(1) : server) + QStringLiteral("/Branding/Logo");
}

QString withoutAccessKey(const QString& address) {
    const qsizetype start = address.indexOf('?');
    if (start < 0)
        return address;
    QStringList query = address.mid(start + 1).split('&');
    query.removeIf([](const QString& pair) { return pair.startsWith(QLatin1String("api_key=")); });
    return address.left(start) + (query.isEmpty() ? QString() : '?' + query.join('&'));
}

QString serverAddress(const QString& typed) {
    QString address = typed.trimmed().section(QStringLiteral("/web/index.html"), 0, 0);
    if (!address.isEmpty() && !address.contains(QLatin1String("://")))
        address.prepend(QLatin1String("http://"));
    if (address.endsWith('/'))
        address.chop(1);
    return address;
}
