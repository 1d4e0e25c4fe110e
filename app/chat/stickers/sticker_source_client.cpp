/*
 * Fetches pages of stickers and albums over HTTP and caches the raw bodies. randomStickers() and
 * search() both go through fetchPage(), which looks in the cache and then tries the mirrors in
 * order; fetchAlbum() asks the album's own address and has no second choice. A body is kept only
 * after it has been parsed, so an unreadable answer is not remembered. Failures are logged, and
 * the caller gets StickerSourceUnavailable.
 */
#include "app/chat/stickers/sticker_source_client.h"

#include "app/core/outside_addresses.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

namespace {

// Has to agree with per_page in the address that StickerApi builds: a page with fewer items counts
// as the last one.
constexpr int fullPage = 35;
constexpr int lastPage = 50;
constexpr milliseconds cacheTime = 10min;

} // namespace

StickerSourceConfig StickerSourceConfig::fromJson(const Json& value) {
    StickerSourceConfig config;
    for (QString base : textsAt(value, "bases")) {
        base = base.trimmed();
        if (base.startsWith(u"https://") || base.startsWith(u"http://"))
            config.bases.append(base.endsWith(u'/') ? base.chopped(1) : base);
    }
    if (config.bases.isEmpty())
        config.bases = OutsideAddresses::stickerSources;
    const Json& headers = objectAt(value, "headers");
    // A null leaves its header out; a number or another value that is no text goes in as its JSON
    // text.
    for (const auto& header : headers.items())
        if (!header.value().is_null())
            config.headers.set(QString::fromStdString(header.key()), header.value().is_string()
                                                                         ? header.value().get<QString>()
                                                                         : jsonText(header.value()));
    // An empty word has to be dropped: every keyword contains it, so every search would be
    // refused.
    for (const QString& word : textsAt(value, "keyword_blocklist"))
        if (!word.trimmed().isEmpty())
            config.keywordBlocklist.append(word.trimmed().toLower());
    return config;
}

StickerSourceClient::StickerSourceClient(HttpClient& http, Clock& clock, StickerSourceConfig config)
    : http_(http)
    , clock_(clock)
    , config_(std::move(config)) {}

Task<StickerPage<StickerRecord>> StickerSourceClient::randomStickers(int page) {
    return fetchPage<StickerRecord>(QString(), page, &StickerApi::parseStickers);
}

Task<StickerPage<StickerAlbum>> StickerSourceClient::search(QString keyword, int page) {
    // The words are tested against exactly what is sent: trimmed, cut to 20 UTF-16 units and in
    // lower case like the blocklist. An empty keyword is refused too, because the address built
    // for it asks for random stickers and not for albums.
    keyword = keyword.trimmed().left(20).toLower();
    const bool isBlocked = std::any_of(config_.keywordBlocklist.begin(), config_.keywordBlocklist.end(),
                                       [&](const QString& word) { return keyword.contains(word); });
    if (keyword.isEmpty() || isBlocked)
        throw StickerKeywordRejected();
    co_return co_await fetchPage<StickerAlbum>(keyword, page, &StickerApi::parseAlbums);
}

template <class Item>
Task<StickerPage<Item>> StickerSourceClient::fetchPage(QString keyword, int page, Parser<Item> parse) {
    StickerPage<Item> result{.page = page};
    // Outside 1 to 50 nothing is requested. The page is empty and hasMore stays false, which ends
    // the list.
    if (page < 1 || page > lastPage)
        co_return result;
    const auto take = [&](const QByteArray& body) {
        result.items = parse(body);
        // On page 1, 35 items give true and 34 give false; page 50 gives false whatever its size.
        result.hasMore = int(result.items.size()) >= fullPage && page < lastPage;
    };
    // Gives "2|cat", or "2|" for random stickers. Album keys begin with "album|" and not with a
    // number, so the two kinds share the cache without meeting.
    const QString key = QString::number(page) + u'|' + keyword;
    if (const std::optional<QByteArray> body = cached(key)) {
        take(*body);
        co_return result;
    }
    for (const QString& base : config_.bases) {
        try {
            const QByteArray body = co_await requestPage(base, keyword, page);
            // Throws for an unreadable body, which leads to the next mirror before keep() is
            // reached.
            take(body);
            keep(key, body);
            co_return result;
        } catch (const Failure& failure) {
            logLine(QStringLiteral("表情源 %1 请求失败: %2").arg(redactAddress(base), failure.message()));
        }
    }
    throw StickerSourceUnavailable();
}

Task<QByteArray> StickerSourceClient::requestPage(QString base, QString keyword, int page) {
    HttpHeaders headers{{"Accept", "application/json"}};
    for (const auto& [name, value] : config_.headers)
        headers.set(name, value);
    return get(StickerApi::fetchRandomStickers(base, keyword, page), std::move(headers));
}

Task<std::vector<StickerRecord>> StickerSourceClient::fetchAlbum(StickerAlbum album) {
    const QString key = QStringLiteral("album|") + album.url;
    if (const std::optional<QByteArray> body = cached(key))
        co_return StickerApi::parseStickerAlbum(*body, album);
    try {
        // Only Accept is sent. The album's address comes out of an answer and may name another
        // host, so the configured headers stay out of this request.
        HttpHeaders headers{{"Accept", "application/json"}};
        const QByteArray body = co_await get(album.url, std::move(headers));
        std::vector<StickerRecord> stickers = StickerApi::parseStickerAlbum(body, album);
        keep(key, body);
        co_return stickers;
    } catch (const Failure& failure) {
        logLine(QStringLiteral("表情专辑 %1 请求失败: %2").arg(redactAddress(album.url), failure.message()));
        throw StickerSourceUnavailable();
    }
}

Task<QByteArray> StickerSourceClient::get(QString url, HttpHeaders headers) {
    // 8 << 20 is 8388608 bytes, or 8 MiB.
    HttpRequest request{.url = url, .headers = std::move(headers), .timeout = 8s, .maxBytes = 8 << 20};
    const HttpReply reply = co_await http_.send(std::move(request));
    if (reply.status != 200)
        throw Failure(QStringLiteral("status %1").arg(reply.status));
    co_return reply.body;
}

std::optional<QByteArray> StickerSourceClient::cached(const QString& key) const {
    // An entry whose time is up counts as absent, at the very moment of expiry too. It stays in
    // the map until keep() replaces it.
    const auto found = cache_.find(key);
    return found != cache_.end() && found->expiresAt > clock_.elapsed() ? std::optional(found->body)
                                                                        : std::nullopt;
}

void StickerSourceClient::keep(const QString& key, const QByteArray& body) {
    cache_.insert(key, {body, clock_.elapsed() + cacheTime});
}
