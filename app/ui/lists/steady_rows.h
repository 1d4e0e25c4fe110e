#pragma once

#include <QAbstractListModel>
#include <QMetaProperty>

#include <functional>

/// A list that its page makes anew whenever something changes, for a view that keeps its place: what is at
/// the beginning and tells the same thing as before stays there, and is only drawn again. Item is a Q_GADGET
/// that can be compared; a delegate has `required property var item`.
///
///     SteadyRows<Card> cards_{[](const Card& card) { return card.id; }};
template <class Item> class SteadyRows : public QAbstractListModel {
public:
    explicit SteadyRows(std::function<QString(const Item&)> key)
        : key_(std::move(key)) {}

    const Item& at(int row) const { return items_.at(size_t(row)); }

    void show(std::vector<Item> items) {
        const auto difference = std::ranges::mismatch(items_, items, {}, key_, key_);
        const int same = int(difference.in1 - items_.begin());
        if (same == 0 && !items_.empty()) {
            beginResetModel();
            items_ = std::move(items);
            endResetModel();
            return;
        }
        for (int row = 0; row < same; ++row)
            if (Item& shown = items_[size_t(row)]; shown != items[size_t(row)]) {
                shown = std::move(items[size_t(row)]);
                emit dataChanged(index(row), index(row));
            }
        if (same < rowCount()) {
            beginRemoveRows({}, same, rowCount() - 1);
            items_.resize(size_t(same));
            endRemoveRows();
        }
        if (same < int(items.size())) {
            beginInsertRows({}, same, int(items.size()) - 1);
            std::move(items.begin() + same, items.end(), std::back_inserter(items_));
            endInsertRows();
        }
    }

    int rowCount(const QModelIndex& parent = {}) const override {
        return parent.isValid() ? 0 : int(items_.size());
    }
    QVariant data(const QModelIndex& index, int role) const override {
        if (!index.isValid() || index.row() >= rowCount())
            return {};
        if (role != SectionRole)
            return role == Qt::UserRole ? QVariant::fromValue(at(index.row())) : QVariant();
        const QMetaObject& type = Item::staticMetaObject;
        return type.property(type.indexOfProperty("section")).readOnGadget(&at(index.row()));
    }
    /// `section` is the item's property of that name, for the view's section headers.
    QHash<int, QByteArray> roleNames() const override {
        return {{Qt::UserRole, "item"}, {SectionRole, "section"}};
    }

private:
    enum { SectionRole = Qt::UserRole + 1 };

    std::function<QString(const Item&)> key_;
    std::vector<Item> items_;
};
