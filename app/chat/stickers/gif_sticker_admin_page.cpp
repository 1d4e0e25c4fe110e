/*
 * Loads the sticker store into a list and adds, changes or deletes entries through authorized
 * requests. Adding and updating first ask for an entry in the same dialog, deleting asks for
 * confirmation, and all three end in send(). The list is not edited locally: after a successful
 * request it is loaded anew, so it shows what the service holds.
 */
#include "app/chat/stickers/gif_sticker_admin_page.h"

#include "app/core/auth_session.h"
#include "app/core/notices.h"
#include "platform/text/url_text.h"

namespace {

const QString storePath = QStringLiteral("/admin/stickers/gif-store");

} // namespace

QVariantList GifStickerAdminPage::filteredItems() const {
    QVariantList shown;
    // An empty filter is contained in each name and so shows all.
    for (const StickerRecord& item : items_)
        if (item.name.contains(filter_, Qt::CaseInsensitive))
            shown.append(QVariant::fromValue(item));
    return shown;
}

void GifStickerAdminPage::setLoading(bool loading) {
    isLoading_ = loading;
    emit changed();
}

Task<> GifStickerAdminPage::loadItems() {
    setLoading(true);
    // Runs on each way out of the coroutine. Its `changed` signal comes after the items and
    // hasFailed_ are set, so views see all of them together.
    const Finally done(this, [this] { setLoading(false); });
    QString problem;
    try {
        const HttpReply reply = co_await app<AuthSession>().sendAuthorized(storePath);
        const std::optional<Json> body = reply.json();
        if (reply.status != 200)
            problem = QString::number(reply.status);
        else if (!body)
            problem = QStringLiteral("服务器返回的数据无法读取");
        else {
            // The old items go only once a readable answer is there; a failed reload leaves them
            // on show.
            items_.clear();
            for (const Json& record : listAt(*body, "items")) {
                const Json& id = valueAt(record, "id");
                // Ids may come as numbers or texts and are kept as text, ready for a request path.
                items_.push_back({id.is_number() ? jsonText(id) : textAt(record, "id"),
                                  textAt(record, "name"), textAt(record, "url")});
            }
        }
    } catch (const Failure& failure) {
        problem = failure.message();
    }
    hasFailed_ = !problem.isEmpty();
    if (hasFailed_)
        app<Notices>().showErrorToast(QStringLiteral("加载失败: ") + problem);
}

Task<Json> GifStickerAdminPage::askForEntry(StickerRecord entry) {
    const QVariantMap arguments{{"name", entry.name}, {"url", entry.url}};
    const QVariant answer = co_await app<Navigator>().open(QStringLiteral("GifStickerEditDialog"), arguments);
    const QVariantMap entered = answer.toMap();
    // A dialog closed without an answer gives an empty map; null tells the callers to send
    // nothing.
    co_return entered.isEmpty() ? Json() : variantToJson(entered);
}

Task<> GifStickerAdminPage::addItem() {
    const Json entry = co_await askForEntry({});
    if (!entry.is_null())
        co_await send(QStringLiteral("POST"), QString(), entry, QStringLiteral("添加成功"),
                      QStringLiteral("添加失败: "));
}

// The item is taken by value, as the coroutine waits for the dialog and a reload may clear items_
// meanwhile.
Task<> GifStickerAdminPage::updateItem(StickerRecord item) {
    const Json entry = co_await askForEntry(item);
    if (!entry.is_null())
        co_await send(QStringLiteral("PUT"), item.id, entry, QStringLiteral("更新成功"),
                      QStringLiteral("更新失败: "));
}

Task<> GifStickerAdminPage::deleteItem(StickerRecord item) {
    Notices::Question question{.title = QStringLiteral("确认删除"),
                               .message = QStringLiteral("确定要删除这个表情吗？\n名称: ") + item.name,
                               .confirmLabel = QStringLiteral("删除"),
                               .isDestructive = true};
    const bool isConfirmed = co_await app<Notices>().confirm(std::move(question));
    if (isConfirmed)
        co_await send(QStringLiteral("DELETE"), item.id, ApiBody(), QStringLiteral("删除成功"),
                      QStringLiteral("删除失败: "));
}

Task<> GifStickerAdminPage::send(QString method, QString id, ApiBody body, QString success, QString failure) {
    auto& notices = app<Notices>();
    try {
        // A new entry has no id yet, so POST goes to the store itself and the others to the
        // entry's own path.
        const QString path = method == u"POST" ? storePath : storePath + u'/' + pathSegment(id);
        const HttpReply reply = co_await app<AuthSession>().sendAuthorized(path, method, std::move(body));
        // Thrown so that a refusal by the service and a failed request end in the same toast.
        if (reply.status != 200)
            throw Failure(extractErrorDetail(reply, QString::number(reply.status)));
        // Not awaited: the success toast does not wait for the new list, and a failed reload
        // reports itself.
        loadItems();
        notices.showSuccessToast(success);
    } catch (const Failure& problem) {
        notices.showErrorToast(failure + problem.message());
    }
}
