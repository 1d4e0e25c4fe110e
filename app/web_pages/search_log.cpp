/*
 * Keeps a bounded list of log lines as a Qt model, cutting long lines and dropping the oldest one
 * when full.
 */
#include "app/web_pages/search_log.h"

namespace {
constexpr int mostLines = 1000;
/// An address can hold a whole picture.
constexpr int longestLine = 2000;
} // namespace

void SearchLog::addLine(const QString& line) {
    // Removing comes before inserting, so the count goes from 1000 to 999 and back and does not
    // exceed the limit.
    if (count() == mostLines) {
        beginRemoveRows({}, 0, 0);
        lines_.removeFirst();
        endRemoveRows();
    }
    beginInsertRows({}, count(), count());
    lines_ << line.left(longestLine);
    endInsertRows();
    emit changed();
}

void SearchLog::clear() {
    beginResetModel();
    lines_.clear();
    endResetModel();
    emit changed();
}

QVariant SearchLog::data(const QModelIndex& index, int role) const {
    // Other roles and invalid indexes get an empty value.
    return role == LineRole && index.isValid() ? lines_[index.row()] : QVariant();
}
