#pragma once

#include "app/chat/stickers/sticker_records.h"
#include "app/core/screen.h"
#include "platform/async/latest_run.h"

/// State of the page where administrators keep the service's sticker store ("表情商店管理"). Owned by its
/// view.
class GifStickerAdminPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool isLoading MEMBER isLoading_ NOTIFY changed)
    /// The list could not be had, which says nothing about what the store holds.
    Q_PROPERTY(bool hasFailed MEMBER hasFailed_ NOTIFY changed)
    Q_PROPERTY(QString filter MEMBER filter_ NOTIFY changed)
    /// The entries whose name holds the filter, as stickerRecord.
    Q_PROPERTY(QVariantList filteredItems READ filteredItems NOTIFY changed)

public:
    QVariantList filteredItems() const;

    Q_INVOKABLE void reload() { loadItems(); }
    Q_INVOKABLE void add() { openEditor({}); }
    Q_INVOKABLE void update(const StickerRecord& item) { openEditor(item); }
    Q_INVOKABLE void remove(const StickerRecord& item) { deleteItem(item); }

    Task<> loadItems();
    Task<> openEditor(StickerRecord item);
    Task<> deleteItem(StickerRecord item);

signals:
    void changed();

protected:
    void opened() override { loadItems(); }

private:
    bool isLoading_ = false;
    bool hasFailed_ = false;
    QString filter_;
    std::vector<StickerRecord> items_;
    LatestRun latestLoad_;
};
