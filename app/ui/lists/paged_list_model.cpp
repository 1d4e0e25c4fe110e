/*
 * Keeps keyed rows for a view and loads them page by page. Each load goes through load(), which
 * appends a further page or, after refresh(), fits the first page into the rows shown by removing,
 * inserting and moving as little as needed. keys_ mirrors the keys in rows_ and is what tells new
 * rows from known ones, so the two have to change together.
 */
#include "app/ui/lists/paged_list_model.h"

namespace {
/// A view takes about a tenth of a millisecond for each.
constexpr int mostMoves = 300;
} // namespace

void PagedListModel::refresh() {
    // Stays set until a first page has arrived, so retry() after a failed refresh asks for page 1
    // again.
    startsOver_ = true;
    load();
}

void PagedListModel::retry() {
    if (!isLoading_ && !errorText_.isEmpty())
        load();
}

void PagedListModel::reset() {
    clear();
    // Else the view would say that there is nothing, until the rows are there.
    isAtEnd_ = false;
    refresh();
}

void PagedListModel::clear() {
    beginResetModel();
    rows_.clear();
    keys_.clear();
    endResetModel();
}

void PagedListModel::showInstead(std::vector<Row> rows) {
    // Empties keys_ as well; otherwise append() would drop the rows that were shown before.
    clear();
    append(std::move(rows));
    emit stateChanged();
}

bool PagedListModel::canFetchMore(const QModelIndex& parent) const {
    // An error stops the view from asking for the failed page again and again; only a new load
    // clears it.
    return !parent.isValid() && !isLoading_ && !isAtEnd_ && errorText_.isEmpty();
}

void PagedListModel::fetchMore(const QModelIndex& parent) {
    if (canFetchMore(parent))
        load();
}

Task<> PagedListModel::load() {
    // Tells a load that was overtaken from one cancelled for another reason: the first must leave
    // the state to its successor, the second still has to end isLoading_ below.
    const int mine = ++loads_;
    isLoading_ = true;
    errorText_.clear();
    emit stateChanged();
    // A service that ignores the page number would send the same rows for ever.
    constexpr int mostPagesWithoutNews = 5;
    try {
        // Goes on while pages bring only known rows, since a view that gets no new rows may not
        // ask again.
        for (int newRows = 0, tries = 0; newRows == 0; ++tries) {
            const int page = startsOver_ ? 1 : nextPage_;
            Task<Rows> loading = latest_(loadRows(page));
            Rows result = co_await loading;
            // Set only after the page has come, so that a page that failed is the next one asked
            // for.
            nextPage_ = page + 1;
            isAtEnd_ = result.isLast || result.rows.empty() || tries + 1 == mostPagesWithoutNews;
            if (std::exchange(startsOver_, false))
                replaceBy(std::move(result.rows));
            else
                newRows = append(std::move(result.rows));
            // replaceBy() leaves newRows at 0, so a first page that filled the list has to end the
            // loop here.
            if (isAtEnd_ || (page == 1 && !rows_.empty()))
                break;
        }
    } catch (const Cancelled&) {
        // A newer load has taken over, or the session has ended.
        if (mine != loads_)
            co_return;
    } catch (const std::exception& error) {
        errorText_ = ::errorText(error);
    }
    isLoading_ = false;
    emit stateChanged();
    // startsOver_ is still set only if the first page failed, which means that the rows on show
    // are from before the refresh.
    if (!errorText_.isEmpty() && startsOver_ && count() > 0)
        emit refreshFailed(errorText_);
}

int PagedListModel::find(const QString& key, int from) const {
    for (int row = from; row < count(); ++row)
        if (rows_[row].key == key)
            return row;
    return -1;
}

int PagedListModel::append(std::vector<Row> rows) {
    // The key is noted during the check, so doubles within the same batch are left out too.
    std::erase_if(rows, [this](const Row& row) {
        const bool isKnown = keys_.contains(row.key);
        keys_.insert(row.key);
        return isKnown;
    });
    if (rows.empty())
        return 0;
    beginInsertRows({}, count(), count() + int(rows.size()) - 1);
    std::move(rows.begin(), rows.end(), std::back_inserter(rows_));
    endInsertRows();
    return int(rows.size());
}

/// How many rows replaceBy would move on their own: those with a row still to come that stands above them
/// now.
int PagedListModel::movesInto(const std::vector<Row>& rows) const {
    QHash<QString, int> places;
    places.reserve(count());
    for (int row = 0; row < count(); ++row)
        places.insert(rows_[row].key, row);
    int moves = 0;
    int highest = count();
    // Walks the new order from the bottom and keeps the lowest old place met so far; an old place
    // beyond it needs a move. From A B C to C A B, B sets it to 1, A to 0, and C at 2 counts as
    // the one move. New rows have place -1 and do not count.
    for (auto row = rows.rbegin(); row != rows.rend(); ++row) {
        const int place = places.value(row->key, -1);
        if (place > highest)
            ++moves;
        else if (place >= 0)
            highest = place;
    }
    return moves;
}

void PagedListModel::replaceBy(std::vector<Row> rows) {
    if (rows_.empty()) {
        append(std::move(rows));
        return;
    }
    QSet<QString> wanted;
    std::erase_if(rows, [&wanted](const Row& row) {
        const bool isDouble = wanted.contains(row.key);
        wanted.insert(row.key);
        return isDouble;
    });
    if (movesInto(rows) > mostMoves) {
        emit aboutToReorder();
        beginResetModel();
        rows_ = std::move(rows);
        keys_ = std::move(wanted);
        endResetModel();
        emit reordered();
        return;
    }
    // Views pay for each change that they hear of, so neighbours go and come together.
    for (int last = count() - 1; last >= 0; --last) {
        // Going upwards keeps the places still to be checked valid. With A B C D, of which A and D
        // are wanted, B and C go in one call; A was already looked at, so the loop may step over
        // it.
        int first = last + 1;
        while (first > 0 && !wanted.contains(rows_[first - 1].key))
            --first;
        if (first <= last)
            removeBetween(first, last);
        last = first - 1;
    }
    // Rows above `row` are final. keys_ still holds only the old rows that stayed, so a key
    // missing from it marks a row to insert.
    for (int row = 0; row < int(rows.size());) {
        int next = row;
        while (next < int(rows.size()) && !keys_.contains(rows[next].key))
            ++next;
        if (next > row) {
            beginInsertRows({}, row, next - 1);
            rows_.insert(rows_.begin() + row, std::make_move_iterator(rows.begin() + row),
                         std::make_move_iterator(rows.begin() + next));
            endInsertRows();
            row = next;
            continue;
        }
        // A kept row can only stand at `row` or below, so it is searched from there and, if
        // needed, moved up; the rows between slide down by one.
        if (const int old = find(rows[row].key, row); old > row) {
            beginMoveRows({}, old, old, {}, row);
            std::rotate(rows_.begin() + row, rows_.begin() + old, rows_.begin() + old + 1);
            endMoveRows();
        }
        rows_[row] = std::move(rows[row]);
        ++row;
    }
    keys_ = std::move(wanted);
    // Kept rows were overwritten without a signal, and their items may differ under the same key.
    if (!rows_.empty())
        emit dataChanged(index(0), index(count() - 1));
}

QVariant PagedListModel::data(const QModelIndex& index, int role) const {
    if (!index.isValid() || (role != Qt::UserRole && role != SectionRole))
        return {};
    const QVariant& item = rows_[index.row()].item;
    if (role == Qt::UserRole)
        return item;
    // An item that is not a gadget, such as a QVariantMap, has no meta-object here and gets no
    // section.
    const QMetaObject* type = item.metaType().metaObject();
    const int section = type ? type->indexOfProperty("section") : -1;
    return section < 0 ? QVariant() : type->property(section).readOnGadget(item.constData());
}

void PagedListModel::put(Row row) {
    const int old = find(row.key);
    if (old >= 0) {
        rows_[old] = std::move(row);
        emit dataChanged(index(old), index(old));
        return;
    }
    beginInsertRows({}, 0, 0);
    keys_.insert(row.key);
    rows_.insert(rows_.begin(), std::move(row));
    endInsertRows();
    emit stateChanged();
}

void PagedListModel::remove(const QString& key) {
    const int row = find(key);
    if (row < 0)
        return;
    removeBetween(row, row);
    emit stateChanged();
}

void PagedListModel::removeBetween(int first, int last) {
    beginRemoveRows({}, first, last);
    // The keys are read from the rows, so this has to come before the erase.
    for (int row = first; row <= last; ++row)
        keys_.remove(rows_[row].key);
    rows_.erase(rows_.begin() + first, rows_.begin() + last + 1);
    endRemoveRows();
}
