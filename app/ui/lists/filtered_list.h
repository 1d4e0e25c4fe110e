#pragma once

#include "app/ui/lists/paged_list_model.h"

/// A list that a service gives as a whole and of which a person sees a part. Items as in PagedList:
///
///     FilteredList<Room> rooms_{[this] { return loadRooms(); }, &Room::id};
///     rooms_.narrow([](const Room& room) { return room.isPrivate; });
///
/// Another part is there at once, also while the list is loaded anew. PagedListView shows it. The order is
/// the service's; for another one there are Loading and SteadyRows.
template <class Item> class FilteredList : public PagedListModel {
public:
    FilteredList(std::function<Task<std::vector<Item>>()> load, std::function<QString(const Item&)> key,
                 QObject* parent = nullptr)
        : PagedListModel(parent)
        , load_(std::move(load))
        , key_(std::move(key)) {}

    /// What was loaded last, whatever is shown.
    const std::vector<Item>& all() const { return all_; }
    void narrow(std::function<bool(const Item&)> isShown) {
        isShown_ = std::move(isShown);
        showInstead(shownRows());
    }

private:
    Task<Rows> loadRows(int) override {
        // An old answer that comes late is not even kept.
        Task<std::vector<Item>> loading = newest_(load_());
        all_ = co_await loading;
        Rows result;
        result.rows = shownRows();
        result.isLast = true;
        co_return result;
    }

    std::vector<Row> shownRows() const {
        std::vector<Row> rows;
        for (const Item& item : all_)
            if (isShown_(item))
                rows.push_back({key_(item), QVariant::fromValue(item)});
        return rows;
    }

    std::function<Task<std::vector<Item>>()> load_;
    std::function<QString(const Item&)> key_;
    std::function<bool(const Item&)> isShown_ = [](const Item&) { return true; };
    std::vector<Item> all_;
    LatestRun newest_;
};
