/*
 * Cuts sections of entries into the rows of a list model, as many entries to a row as the
 * section's look has columns. A row is just a Position, the section's number and the place of its
 * first entry; the entries themselves stay in sections_ and are looked up when asked for. So rows_
 * and sections_ must change together, with the model's signals around them. show() replaces the
 * contents and keeps the matching beginning, while setColumns() cuts the same sections anew.
 */
#include "app/sources/quark_browser/drive_rows.h"

std::vector<DriveRows::Position> DriveRows::rowsOf(const std::vector<Section>& sections) const {
    std::vector<Position> rows;
    for (size_t section = 0; section < sections.size(); ++section) {
        // At least 1, because columnsOf() sees to that, so the loop moves on. Seven entries in
        // three columns give rows at places 0, 3 and 6; an empty section gives none.
        const auto step = size_t(columnsOf(sections[section].look));
        for (size_t place = 0; place < sections[section].entries.size(); place += step)
            rows.push_back({section, place});
    }
    return rows;
}

std::span<const QuarkEntry> DriveRows::entriesOf(const Section& section, size_t place) const {
    // The last row may be short: from place 6 of seven entries in three columns, the end is 7, not
    // 9, and one entry remains. The span points into the section and holds only as long as its
    // entries do.
    const size_t end = std::min(section.entries.size(), place + size_t(columnsOf(section.look)));
    return std::span(section.entries).subspan(place, end - place);
}

void DriveRows::show(std::vector<Section> sections) {
    const std::vector<Position> rows = rowsOf(sections);
    // Looks into the old sections for one side and the new ones for the other, so it must run
    // before sections_ is replaced. Only ids are compared: a renamed file keeps its row.
    const auto isSame = [&](const Position& one, const Position& other) {
        const Section& before = sections_[one.section];
        const Section& now = sections[other.section];
        return before.look == now.look && before.title == now.title &&
               std::ranges::equal(entriesOf(before, one.place), entriesOf(now, other.place), {},
                                  &QuarkEntry::fid, &QuarkEntry::fid);
    };
    const auto differing = std::ranges::mismatch(rows_, rows, isSame);
    const auto same = int(differing.in1 - rows_.begin());
    // Everything from the first difference on goes, even rows that would match further down. With
    // 10 rows before, 12 now and the first 4 alike, rows 4 to 9 are removed, 4 to 11 inserted and
    // 0 to 3 refreshed. Until the removal is over, the rows left still belong to the old sections.
    if (const int last = rowCount() - 1; same <= last) {
        beginRemoveRows({}, same, last);
        rows_.resize(size_t(same));
        endRemoveRows();
    }
    const bool hasMore = rows.size() > size_t(same);
    if (hasMore)
        beginInsertRows({}, same, int(rows.size()) - 1);
    // Replaced together even when nothing is inserted, since the kept rows may have other section
    // numbers now, after an empty section came in ahead of them.
    sections_ = std::move(sections);
    rows_ = rows;
    if (hasMore)
        endInsertRows();
    // Kept rows can still have news, such as a changed name, or no longer being the last of a
    // section that grew.
    if (same > 0)
        emit dataChanged(index(0), index(same - 1));
}

QString DriveRows::headerOf(const QString& title) const {
    const auto section = std::ranges::find(sections_, title, &Section::title);
    // A title that no section bears comes back as it is. The count is of entries, not of rows.
    return section == sections_.end() || !section->hasCount
               ? title
               : title + QStringLiteral(" · %1").arg(section->entries.size());
}

int DriveRows::rowOf(const QString& fileId) const {
    const auto shows = [&](const Position& row) {
        const std::span<const QuarkEntry> entries = entriesOf(row);
        return std::ranges::find(entries, fileId, &QuarkEntry::fid) != entries.end();
    };
    const auto found = std::ranges::find_if(rows_, shows);
    return found == rows_.end() ? -1 : int(found - rows_.begin());
}

int DriveRows::columnOf(const QString& fileId) const {
    const int row = rowOf(fileId);
    if (row < 0)
        return -1;
    const std::span<const QuarkEntry> entries = entriesOf(rows_[size_t(row)]);
    // Cannot miss, as rowOf() has just found the file in this row.
    return int(std::ranges::find(entries, fileId, &QuarkEntry::fid) - entries.begin());
}

QString DriveRows::fileAt(int row, int column) const {
    if (row < 0 || row >= rowCount())
        return {};
    const std::span<const QuarkEntry> entries = entriesOf(rows_[size_t(row)]);
    // Rows are made only where there is an entry, so size() - 1 does not wrap around. In a row of
    // two, column 4 gives the second.
    return entries[std::min(size_t(column), entries.size() - 1)].fid();
}

bool DriveRows::hasVideo(int row) const {
    return std::ranges::any_of(entriesOf(rows_[size_t(row)]), [](const QuarkEntry& entry) {
        return !entry.isFolder() && isPlayableName(entry.name());
    });
}

void DriveRows::setColumns(Look look, int columns) {
    if (columnsOf(look) == columns)
        return;
    columns_[look] = columns;
    // Columns for a look that is not on show are just remembered for the next show().
    if (std::ranges::none_of(sections_, [look](const Section& section) { return section.look == look; }))
        return;
    // Another width moves the borders between rows, so no old row can be relied on to keep its
    // meaning.
    beginResetModel();
    rows_ = rowsOf(sections_);
    endResetModel();
}

QVariant DriveRows::data(const QModelIndex& index, int role) const {
    const Position row = rows_[size_t(index.row())];
    const Section& section = sections_[row.section];
    const std::span<const QuarkEntry> shown = entriesOf(section, row.place);
    switch (role) {
    case LookRole:
        return section.look;
    case SectionRole:
        return section.title;
    case PlaceRole:
        return int(row.place);
    case IsFirstRole:
        return row.place == 0;
    case IsLastRole:
        // With seven entries in three columns, the row at place 6 holds one: 6 + 1 is 7, so it is
        // the last.
        return row.place + shown.size() == section.entries.size();
    case EntriesRole: {
        QVariantList entries;
        for (const QuarkEntry& entry : shown)
            entries.append(QVariant::fromValue(entry));
        return entries;
    }
    default:
        return {};
    }
}

QHash<int, QByteArray> DriveRows::roleNames() const {
    return {{LookRole, "look"},   {SectionRole, "section"}, {EntriesRole, "entries"},
            {PlaceRole, "place"}, {IsFirstRole, "isFirst"}, {IsLastRole, "isLast"}};
}
