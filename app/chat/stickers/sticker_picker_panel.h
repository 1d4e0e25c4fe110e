#pragma once

#include "app/chat/stickers/sticker_source_client.h"
#include "app/core/screen.h"
#include "app/ui/lists/paged_list.h"

/// State of the store's tab "发现": random stickers, or the albums that a keyword finds. Owned by its view.
class StickerPickerPanel : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(StickerSourceClient* source MEMBER source_ REQUIRED)
    Q_PROPERTY(QString keyword READ keyword NOTIFY keywordChanged)
    Q_PROPERTY(PagedListModel* stickers READ stickers CONSTANT)
    Q_PROPERTY(PagedListModel* albums READ albums CONSTANT)

public:
    const QString& keyword() const { return keyword_; }
    PagedListModel* stickers() { return &stickers_; }
    PagedListModel* albums() { return &albums_; }

    /// With an empty text the random ones are back.
    Q_INVOKABLE void search(const QString& text);
    Q_INVOKABLE void open(const StickerAlbum& album) { openPicker(album); }
    /// Opens an album; what is picked there counts as picked here.
    Task<> openPicker(StickerAlbum album);

signals:
    void keywordChanged();
    void picked(const StickerRecord& sticker);

protected:
    void opened() override { stickers_.refresh(); }

private:
    template <class Item> static Task<typename PagedList<Item>::Page> pageOf(Task<StickerPage<Item>> answer) {
        StickerPage<Item> page = co_await std::move(answer);
        typename PagedList<Item>::Page result{std::move(page.items), !page.hasMore};
        co_return result;
    }

    QPointer<StickerSourceClient> source_;
    QString keyword_;
    PagedList<StickerRecord> stickers_{[this](int page) { return pageOf(source_->randomStickers(page)); },
                                       [](const StickerRecord& sticker) { return sticker.url; }};
    PagedList<StickerAlbum> albums_{[this](int page) { return pageOf(source_->search(keyword_, page)); },
                                    [](const StickerAlbum& album) { return album.url; }};
};
