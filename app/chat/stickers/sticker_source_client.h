#pragma once

#include "app/chat/stickers/sticker_api.h"
#include "platform/http/http_client.h"

/// Which outside services give stickers, as the service's configuration tells it.
struct StickerSourceConfig {
    /// Mirrors, tried in order.
    QStringList bases;
    HttpHeaders headers;
    /// In lower case. A search that holds one of them is refused.
    QStringList keywordBlocklist;

    /// What is missing or unusable has its usual value.
    static StickerSourceConfig fromJson(const Json& value);
};

/// Every mirror failed.
class StickerSourceUnavailable : public Failure {
public:
    StickerSourceUnavailable()
        : Failure(QStringLiteral("表情源暂时不可用")) {}
};
class StickerKeywordRejected : public Failure {
public:
    StickerKeywordRejected()
        : Failure(QStringLiteral("该关键词暂不支持搜索")) {}
};

template <class Item> struct StickerPage {
    std::vector<Item> items;
    int page = 0;
    bool hasMore = false;
};

/// Asks the outside sticker services, one mirror after the other, and keeps their answers for ten minutes.
/// The sticker store makes one for each visit.
class StickerSourceClient : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made by the sticker store")

public:
    StickerSourceClient(HttpClient& http, Clock& clock, StickerSourceConfig config);

    Task<StickerPage<StickerRecord>> randomStickers(int page);
    Task<StickerPage<StickerAlbum>> search(QString keyword, int page);
    Task<std::vector<StickerRecord>> fetchAlbum(StickerAlbum album);

private:
    template <class Item> using Parser = std::vector<Item> (*)(const QByteArray& body);

    /// From the first mirror whose answer the parser accepts.
    template <class Item> Task<StickerPage<Item>> fetchPage(QString keyword, int page, Parser<Item> parse);
    Task<QByteArray> requestPage(QString base, QString keyword, int page);
    Task<QByteArray> get(QString url, HttpHeaders headers);
    std::optional<QByteArray> cached(const QString& key) const;
    void keep(const QString& key, const QByteArray& body);

    struct Answer {
        QByteArray body;
        milliseconds expiresAt;
    };

    HttpClient& http_;
    Clock& clock_;
    StickerSourceConfig config_;
    QHash<QString, Answer> cache_;
};
