#pragma once

#include "app/chat/stickers/sticker_source_client.h"
#include "app/core/screen.h"
#include "app/ui/lists/paged_list.h"

/// State of the sticker store ("表情商店"): what the service recommends and, where it allows that, what the
/// outside services have. Owned by its view, which closes with the picked stickerRecord.
class StickerStorePage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(PagedListModel* featured READ featured CONSTANT)
    /// Null when there is nothing to discover.
    Q_PROPERTY(StickerSourceClient* source READ source NOTIFY sourceChanged)

public:
    PagedListModel* featured() { return &featured_; }
    StickerSourceClient* source() const { return source_.get(); }

signals:
    void sourceChanged();

protected:
    void opened() override;

private:
    Task<PagedList<StickerRecord>::Page> load();
    std::unique_ptr<StickerSourceClient> loadSourceConfig();

    PagedList<StickerRecord> featured_{[this](int) { return load(); },
                                       [](const StickerRecord& sticker) { return sticker.url; }};
    std::unique_ptr<StickerSourceClient> source_;
};
