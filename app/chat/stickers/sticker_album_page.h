/*
 * Shows the stickers of one album as a list that has a single page. opened() starts the refresh,
 * the list then calls load(), and load() asks the source; source and album therefore have to be
 * set before the page opens.
 */
#pragma once

#include "app/chat/stickers/sticker_source_client.h"
#include "app/core/screen.h"
#include "app/ui/lists/paged_list.h"

/// State of the page that shows one album. Owned by its view, which closes with the picked stickerRecord.
class StickerAlbumPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(StickerSourceClient* source MEMBER source_ REQUIRED)
    Q_PROPERTY(StickerAlbum album MEMBER album_ REQUIRED)
    Q_PROPERTY(PagedListModel* stickers READ stickers CONSTANT)

public:
    PagedListModel* stickers() { return &stickers_; }

protected:
    void opened() override { stickers_.refresh(); }

private:
    Task<PagedList<StickerRecord>::Page> load() {
        std::vector<StickerRecord> stickers = co_await source_->fetchAlbum(album_);
        // The true marks the page as the last one, since an album comes whole in one answer. For
        // the same reason the loader below ignores the page number it is given.
        PagedList<StickerRecord>::Page page{std::move(stickers), true};
        co_return page;
    }

    QPointer<StickerSourceClient> source_;
    StickerAlbum album_;
    PagedList<StickerRecord> stickers_{[this](int) { return load(); },
                                       [](const StickerRecord& sticker) { return sticker.url; }};
};
