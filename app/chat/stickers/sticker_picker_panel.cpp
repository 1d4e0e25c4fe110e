/*
 * Shows random stickers or albums, depending on whether there is a keyword, and passes on the
 * sticker picked in an album.
 */
#include "app/chat/stickers/sticker_picker_panel.h"

#include "app/core/navigator.h"

void StickerPickerPanel::search(const QString& text) {
    const QString keyword = text.trimmed();
    PagedListModel& shown = keyword.isEmpty() ? static_cast<PagedListModel&>(stickers_) : albums_;
    // The same keyword loads again only if its list is empty or shows an error, so repeating a
    // search also retries it.
    if (keyword == keyword_ && shown.count() > 0 && shown.errorText().isEmpty())
        return;
    // Set before reset(), because the loader of albums_ reads keyword_.
    keyword_ = keyword;
    emit keywordChanged();
    shown.reset();
}

Task<> StickerPickerPanel::openPicker(StickerAlbum album) {
    const QVariantMap arguments{{"album", QVariant::fromValue(album)},
                                {"source", QVariant::fromValue(source_.data())}};
    const QVariant answer = co_await app<Navigator>().open(QStringLiteral("StickerAlbumPage"), arguments);
    if (answer.canConvert<StickerRecord>())
        emit picked(answer.value<StickerRecord>());
}
