#pragma once

#include "app/sources/media_server/emby_provider.h"

/// One row of the home page. What it shows stays until newer items are there. Owned by its page.
class MediaSection : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Part of the home page")
    Q_PROPERTY(QString title MEMBER title_ CONSTANT)
    /// Pictures as of a film's scene, not posters.
    Q_PROPERTY(bool isWide MEMBER isWide_ CONSTANT)
    Q_PROPERTY(QVariantList cards READ cards NOTIFY changed)

public:
    using Loader = std::function<Task<Json>(bool isForced)>;

    MediaSection(EmbyProvider& provider, QString title, bool isWide, Loader loader)
        : provider_(provider)
        , title_(std::move(title))
        , isWide_(isWide)
        , loader_(std::move(loader)) {}

    const QVariantList& cards() const { return cards_; }
    Task<> load(bool isForced) {
        const Task<Json> loading = loader_(isForced);
        const Json items = co_await loading;
        if (items == items_)
            co_return;
        items_ = items;
        cards_ = mediaCards(items, provider_.addresses(), isWide_ ? CoverShape::wide : CoverShape::poster);
        emit changed();
    }

signals:
    void changed();

private:
    EmbyProvider& provider_;
    QString title_;
    bool isWide_;
    Loader loader_;
    Json items_ = Json::array();
    QVariantList cards_;
};
