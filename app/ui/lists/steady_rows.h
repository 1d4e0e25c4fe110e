#pragma once

#include <QAbstractListModel>
#include <QMetaProperty>

#include <vector>

/// A list that its page makes anew whenever something changes, for a view that keeps its place: tiles stay,
/// and those that have something else to say are drawn again. When it is about something else, its page
/// scrolls it back. Item is a Q_GADGET that can be compared; a delegate has `required property var item`.
template <class Item> class SteadyRows : public QAbstractListModel {
public:
    const Item& at(int row) const { return items_.at(size_t(row)); }

    void show(std::vector<Item> items) {
        const int kept = std::min(rowCount(), int(items.size()));
        for (int row = 0; row < kept; ++row)
            if (Item& shown = items_[size_t(row)]; shown != items[size_t(row)]) {
                shown = std::move(items[size_t(row)]);
                emit dataChanged(index(row), index(row));
            }
        if (kept < rowCount()) {
            beginRemoveRows({}, kept, rowCount() - 1);
            items_.resize(size_t(kept));
            endRemoveRows();
        } else if (kept < int(items.size())) {
            beginInsertRows({}, kept, int(items.size()) - 1);
            std::move(items.begin() + kept, items.end(), std::back_inserter(items_));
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

    std::vector<Item> items_;
};
