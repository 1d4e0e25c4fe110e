/*
 * Holds the stickers in memory as the rows of a list model and writes the whole list back to the
 * preferences after each change. The constructor reads the stored records once; from then on
 * adding and removing announce the row change, edit the vector, call save() and show a snack bar,
 * in this order. The address decides whether a sticker is already here, and find() is the one
 * place that compares it.
 */
#include "app/chat/stickers/my_stickers_store.h"

namespace {

const QString storedAs = QStringLiteral("local_gif_stickers");

}

MyStickersStore::MyStickersStore(Preferences& preferences, Notices& notices)
    : preferences_(preferences)
    , notices_(notices)
    , stickers_(readStickers(preferences.record(storedAs).value_or(Json::array()))) {}

void MyStickersStore::addToMyStickers(const StickerRecord& sticker) {
    if (sticker.url.isEmpty() || contains(sticker.url))
        return;
    // The new row has the old count as its number: with 3 stickers, row 3 is announced before the
    // vector grows.
    beginInsertRows({}, rowCount(), rowCount());
    stickers_.push_back(sticker);
    endInsertRows();
    save();
    notices_.showSnackBar(QStringLiteral("已添加到我的表情"), 1000);
}

Task<> MyStickersStore::removeFromMyStickers(QString url) {
    if (!contains(url))
        co_return;
    const bool isConfirmed = co_await notices_.confirmDeleting(
        QStringLiteral("删除表情"), QStringLiteral("确定要从\"我的表情\"中移除此表情吗？"));
    // Looked up after the answer, because the list may change while the question is open. A row
    // found earlier could then belong to another sticker, and -1 means that this one has gone
    // meanwhile.
    const int row = find(url);
    if (!isConfirmed || row < 0)
        co_return;
    beginRemoveRows({}, row, row);
    stickers_.erase(stickers_.begin() + row);
    endRemoveRows();
    save();
    notices_.showSnackBar(QStringLiteral("已从我的表情移除"), 1000);
}

QStringList MyStickersStore::urls() const {
    QStringList all;
    for (const StickerRecord& sticker : stickers_)
        all.append(sticker.url);
    return all;
}

QVariant MyStickersStore::data(const QModelIndex& index, int role) const {
    if (!index.isValid() || role != Qt::UserRole)
        return {};
    return QVariant::fromValue(stickers_[index.row()]);
}

int MyStickersStore::find(const QString& url) const {
    const auto found = std::find_if(stickers_.begin(), stickers_.end(),
                                    [&](const StickerRecord& sticker) { return sticker.url == url; });
    return found == stickers_.end() ? -1 : int(found - stickers_.begin());
}

void MyStickersStore::save() {
    Json list = Json::array();
    for (const StickerRecord& sticker : stickers_)
        list.push_back(stickerJson(sticker));
    preferences_.setRecord(storedAs, list);
    // Comes after the write, so whoever reads urls or the stored record on this signal finds the
    // new state.
    emit changed();
}
