#pragma once

#include "app/ui/lists/paged_list_model.h"

/// A list that a service gives page by page. Item is a Q_GADGET (or a QVariantMap); QML reads its
/// properties from `item`. A page owns it and says how to load and how to tell two items apart:
///
///     PagedList<Favourite> favourites_{[this](int page) { return loadFavourites(page); },
///                                      [](const Favourite& favourite) { return favourite.id; }};
///
/// Pages count from 1. PagedListView shows it.
template <class Item> class PagedList : public PagedListModel {
public:
    struct Page {
        std::vector<Item> items;
        /// True when the service says that nothing follows; an empty page means it too.
        bool isLast = false;
    };

    PagedList(std::function<Task<Page>(int page)> load, std::function<QString(const Item&)> key,
              QObject* parent = nullptr)
        : PagedListModel(parent)
        , load_(std::move(load))
        , key_(std::move(key)) {}

    Item at(int row) const { return rows()[row].item.template value<Item>(); }
    /// A change that the page heard of: replaces the item of the same key, or stands first as a new one.
    void put(const Item& item) { PagedListModel::put({key_(item), QVariant::fromValue(item)}); }

private:
    Task<Rows> loadRows(int page) override {
        Task<Page> loading = load_(page);
        Page loaded = co_await loading;
        Rows result;
        result.isLast = loaded.isLast;
        for (Item& item : loaded.items)
            result.rows.push_back({key_(item), QVariant::fromValue(std::move(item))});
        co_return result;
    }

    std::function<Task<Page>(int page)> load_;
    std::function<QString(const Item&)> key_;
};
