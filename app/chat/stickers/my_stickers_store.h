#pragma once

#include "app/chat/stickers/sticker_records.h"
#include "app/core/notices.h"
#include "platform/preferences/preferences.h"

#include <QAbstractListModel>

/// The person's own stickers ("我的表情"), in the order in which they came: one collection for every chat.
/// App-wide; kept on this device only. Damaged records are left out, the others stay.
class MyStickersStore : public QAbstractListModel {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    APP_WIDE(MyStickersStore)
    /// The addresses, for pages that mark what is in the collection.
    Q_PROPERTY(QStringList urls READ urls NOTIFY changed)

public:
    MyStickersStore(Preferences& preferences, Notices& notices);

    /// Says so when the sticker is new here.
    void addToMyStickers(const StickerRecord& sticker);
    Q_INVOKABLE void addStickerUrlToMine(const QString& url, const QString& name) {
        addToMyStickers({url, name, url});
    }
    /// Asks first.
    Task<> removeFromMyStickers(QString url);
    Q_INVOKABLE void askToRemove(const QString& url) { removeFromMyStickers(url); }

    bool contains(const QString& url) const { return find(url) >= 0; }
    QStringList urls() const;

    int rowCount(const QModelIndex& parent = {}) const override {
        return parent.isValid() ? 0 : int(stickers_.size());
    }
    QVariant data(const QModelIndex& index, int role) const override;
    QHash<int, QByteArray> roleNames() const override { return {{Qt::UserRole, "sticker"}}; }

signals:
    void changed();

private:
    int find(const QString& url) const;
    void save();

    Preferences& preferences_;
    Notices& notices_;
    std::vector<StickerRecord> stickers_;
};
