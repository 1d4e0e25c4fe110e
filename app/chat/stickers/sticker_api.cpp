/*
 * Builds the address of a request and turns the raw answers into records. parseStickers() and
 * parseAlbums() accept a wrapped list, parseStickerAlbum() only a bare array. All three clean each
 * address with normaliseUrl() and let Unseen refuse the empty and the repeated ones. A wrong shape
 * throws, so that the caller can try elsewhere, while a bad element costs only itself.
 */
#include "app/chat/stickers/sticker_api.h"

#include "platform/async/failure.h"
#include "platform/text/url_text.h"

#include <QSet>
#include <QUrl>

namespace {

/// Some services wrap their list in "data", some of them twice.
Json listOf(const QByteArray& body) {
    // Text that is no JSON becomes null here, passes the loop untouched and ends in the same
    // Failure as a wrong shape.
    Json value = parseJson(body).value_or(Json());
    // A bare array takes no pass and {"data": {"data": [...]}} takes two. The inner value is
    // copied before the assignment, because it lives inside the value that is being replaced.
    for (int depth = 0; depth < 2 && value.is_object(); ++depth)
        value = Json(valueAt(value, "data"));
    if (!value.is_array())
        throw Failure(QStringLiteral("unexpected sticker response shape"));
    return value;
}

QString trimmedText(const Json& record, const char* key) {
    const Json& value = valueAt(record, key);
    // Some ids come as numbers: 5 becomes the text "5".
    return value.is_number() ? jsonText(value) : textAt(record, key).trimmed();
}

/// Takes each address once.
class Unseen {
public:
    // An empty address is refused like a repeated one, so callers need only this one test.
    bool take(const QString& url) {
        if (url.isEmpty() || seen_.contains(url))
            return false;
        seen_.insert(url);
        return true;
    }

private:
    QSet<QString> seen_;
};

} // namespace

QString StickerApi::fetchRandomStickers(const QString& base, const QString& keyword, int page) {
    // The encoded keyword is joined on after the last arg(), so its percent signs cannot be taken
    // for place markers.
    return QStringLiteral("%1/storage/%2/random?page=%3&per_page=35&keyword=")
               .arg(urlOrigin(base), keyword.isEmpty() ? QStringLiteral("emote") : QStringLiteral("special"))
               .arg(page) +
           queryComponent(keyword.isEmpty() ? QStringLiteral("changyong") : keyword);
}

std::vector<StickerRecord> StickerApi::parseStickers(const QByteArray& body) {
    std::vector<StickerRecord> stickers;
    Unseen unseen;
    for (const Json& record : listOf(body)) {
        const QString url = normaliseUrl(textAt(record, "imgurl"));
        if (!unseen.take(url))
            continue;
        const QString id = trimmedText(record, "id");
        stickers.push_back(
            {QStringLiteral("bq_") + (id.isEmpty() ? url : id), trimmedText(record, "title"), url});
    }
    return stickers;
}

std::vector<StickerAlbum> StickerApi::parseAlbums(const QByteArray& body) {
    std::vector<StickerAlbum> albums;
    Unseen unseen;
    for (const Json& record : listOf(body)) {
        QString cover;
        for (const char* key : {"icon", "imageUrl", "cover"})
            if (cover.isEmpty())
                cover = normaliseUrl(textAt(record, key));
        const QString url = normaliseUrl(textAt(record, "imgurl"));
        // The cover is tested first, so an album without one does not use up its address: a later
        // element with the same address and a cover is still taken.
        if (cover.isEmpty() || !unseen.take(url))
            continue;
        const QString id = trimmedText(record, "id");
        albums.push_back({id.isEmpty() ? url : id, trimmedText(record, "title"), cover, url});
    }
    return albums;
}

std::vector<StickerRecord> StickerApi::parseStickerAlbum(const QByteArray& body, const StickerAlbum& album) {
    const Json list = parseJson(body).value_or(Json());
    if (!list.is_array())
        throw Failure(QStringLiteral("unexpected album response shape"));
    std::vector<StickerRecord> stickers;
    Unseen unseen;
    for (const Json& record : list) {
        const QString url = normaliseUrl(textAt(record, "comid"));
        // The number in the id is the count of stickers kept so far. In album "x" the first gets
        // "bq_x_0" and the second "bq_x_1", however many elements were skipped between them.
        if (unseen.take(url))
            stickers.push_back(
                {QStringLiteral("bq_%1_%2").arg(album.id).arg(stickers.size()), album.name, url});
    }
    return stickers;
}

QString StickerApi::normaliseUrl(const QString& value) {
    const QString text = value.trimmed();
    return resolveUrl(QString(), text.startsWith(u"//") ? QStringLiteral("https:") + text : text);
}
