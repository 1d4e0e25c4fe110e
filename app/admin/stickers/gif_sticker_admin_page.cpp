/*
 * Lists the service's stickers, filters them by name and starts adding, changing and deleting.
 * items_ holds the last list that loaded, and filteredItems() derives the visible part from it at
 * each read. After a save or a deletion the list is loaded again instead of being patched, so it
 * shows what the service holds.
 */
#include "app/admin/stickers/gif_sticker_admin_page.h"

#include "app/admin/stickers/gif_sticker_edit_dialog.h"
#include "app/core/notices.h"
#include "platform/text/url_text.h"

namespace {

std::vector<StickerRecord> readItems(const Json& reply) {
    std::vector<StickerRecord> items;
    for (const Json& record : listAt(requiredObject(reply), "items")) {
        const Json& id = valueAt(record, "id");
        // The id may come as a number or as text; both end up as text, 7 as "7", because it
        // becomes part of a request's path.
        items.push_back({id.is_number() ? jsonText(id) : textAt(record, "id"), textAt(record, "name"),
                         textAt(record, "url")});
    }
    return items;
}

} // namespace

QVariantList GifStickerAdminPage::filteredItems() const {
    QVariantList shown;
    for (const StickerRecord& item : items_)
        if (item.name.contains(filter_, Qt::CaseInsensitive))
            shown.append(QVariant::fromValue(item));
    return shown;
}

Task<> GifStickerAdminPage::loadItems() {
    isLoading_ = true;
    emit changed();
    try {
        const AdminRequest request{.path = gifStorePath};
        const Json reply = co_await latestLoad_(sendAdminRequest(context(), request));
        // Assigned only after the whole reply was read; on a failure the earlier items stay on
        // show beside hasFailed_.
        items_ = readItems(reply);
        hasFailed_ = false;
    } catch (const Failure& failure) {
        hasFailed_ = true;
        app<Notices>().showErrorToast(QStringLiteral("加载失败: ") + failure.message());
    }
    isLoading_ = false;
    emit changed();
}

// Takes its own copy of the item: the coroutine goes on after the caller's reference may be gone.
Task<> GifStickerAdminPage::openEditor(StickerRecord item) {
    const QVariantMap arguments{{"sticker", QVariant::fromValue(item)}};
    const QVariant isSaved =
        co_await app<Navigator>().open(QStringLiteral("GifStickerEditDialog"), arguments);
    if (isSaved.toBool())
        loadItems();
}

Task<> GifStickerAdminPage::deleteItem(StickerRecord item) {
    auto& notices = app<Notices>();
    const QString question = QStringLiteral("确定要删除这个表情吗？\n名称: ") + item.name;
    const bool isConfirmed = co_await notices.confirmDeleting(QStringLiteral("确认删除"), question);
    if (!isConfirmed)
        co_return;
    try {
        // The id is encoded as one path segment, so that a slash in it cannot change the path.
        const AdminRequest request{.path = gifStorePath + '/' + pathSegment(item.id), .method = "DELETE"};
        co_await sendAdminRequest(context(), request);
        // Not awaited, so the toast does not wait for the new list; a failed load reports itself
        // with its own toast.
        loadItems();
        notices.showSuccessToast(QStringLiteral("删除成功"));
    } catch (const Failure& failure) {
        notices.showErrorToast(QStringLiteral("删除失败: ") + failure.message());
    }
}
