/*
 * Cuts a long text into rows of equal height and serves them as a list model with a selection.
 * setText() and setWidth() both run wrap(), which fills starts_ with the place where each row
 * begins; the other methods work from that table. A place is an index into the cleaned text_,
 * counted in UTF-16 units.
 */
#include "app/settings/pages/log_rows.h"

#include "app/settings/theme_provider.h"

#include <QClipboard>
#include <QFontMetricsF>
#include <QGuiApplication>

#include <algorithm>
#include <cmath>

LogRows::LogRows() {
    const QStringList families{"Cascadia Mono", "Consolas", "DejaVu Sans Mono", "monospace"};
    font_.setFamilies(families + ThemeProvider::textTheme(false).fonts);
    font_.setStyleHint(QFont::Monospace);
    font_.setPixelSize(12);
    // Widths are then the same here and on screen.
    font_.setHintingPreference(QFont::PreferNoHinting);
    // 12 pixels times 1.5 gives rows of 18.
    rowHeight_ = int(std::ceil(font_.pixelSize() * 1.5));
}

void LogRows::setText(QString text) {
    text_ = std::move(text);
    text_.replace('\t', QStringLiteral("    "));
    text_.remove('\r');
    // Old places mean nothing in a new text, so the selection is dropped.
    from_ = to_ = 0;
    wrap();
    emit selectionChanged();
}

void LogRows::setWidth(double width) {
    if (width == width_)
        return;
    width_ = width;
    wrap();
    emit widthChanged();
}

// Walks the text once, adding up widths. With width 50 and characters 10 wide, "abcdefg\nh" gives
// starts 0, 5 and 8. Without text or width there are no rows.
void LogRows::wrap() {
    beginResetModel();
    starts_.clear();
    const int size = int(text_.size());
    if (size > 0 && width_ > 0)
        starts_.push_back(0);
    // Millions of characters: this loop decides how soon the log is there.
    const QChar* const characters = text_.constData();
    double x = 0;
    for (int place = 0; width_ > 0 && place < size;) {
        const char16_t character = characters[place].unicode();
        if (character == '\n') {
            // A newline at the very end opens no further row.
            if (++place < size)
                starts_.push_back(place);
            x = 0;
            continue;
        }
        const float known = advances_[character];
        const double width = known >= 0 ? known : advance(place);
        // A character wider than the row still gets a row of its own, because x must be above 0 to
        // break.
        if (x > 0 && x + width > width_) {
            starts_.push_back(place);
            x = 0;
        }
        x += width;
        place += known >= 0 ? 1 : next(place) - place;
    }
    endResetModel();
}

int LogRows::next(int place) const {
    const bool isPair = text_.at(place).isHighSurrogate() && place + 1 < text_.size();
    return place + (isPair ? 2 : 1);
}

double LogRows::advance(int place) const {
    const QChar character = text_.at(place);
    // One high surrogate begins many different characters, so a pair is measured each time and
    // never cached under it.
    if (character.isHighSurrogate())
        return QFontMetricsF(font_).horizontalAdvance(text_.mid(place, next(place) - place));
    float& known = advances_[character.unicode()];
    if (known < 0)
        known = float(QFontMetricsF(font_).horizontalAdvance(character));
    return known;
}

int LogRows::endOf(int row) const {
    const int end = size_t(row) + 1 < starts_.size() ? starts_[size_t(row) + 1] : int(text_.size());
    // The newline belongs to the row that it ends but is not shown: in the example of wrap(), row
    // 1 ends at 7, not 8.
    return end > starts_[size_t(row)] && text_.at(end - 1) == '\n' ? end - 1 : end;
}

int LogRows::placeAt(int row, double x) const {
    if (starts_.empty())
        return 0;
    row = std::clamp(row, 0, int(starts_.size()) - 1);
    int place = starts_[size_t(row)];
    const int end = endOf(row);
    while (place < end) {
        const double width = advance(place);
        // The nearer edge wins: with characters 10 wide, x = 14 gives the place after the first
        // character, x = 16 the one after the second.
        if (x < width / 2)
            break;
        x -= width;
        place = next(place);
    }
    return place;
}

int LogRows::rowOf(int place) const {
    // A place where a row starts belongs to that row, not to the end of the one before. Without
    // rows the result is -1.
    return int(std::upper_bound(starts_.begin(), starts_.end(), place) - starts_.begin()) - 1;
}

double LogRows::xOf(int row, int place) const {
    double x = 0;
    for (int at = starts_[size_t(row)]; at < place; at = next(at))
        x += advance(at);
    return x;
}

void LogRows::select(int from, int to) {
    if (from == from_ && to == to_)
        return;
    // Covers the old and the new selection, so rows that lose their mark are redrawn too.
    const auto [first, last] = std::minmax({from_, to_, from, to});
    from_ = from;
    to_ = to;
    if (!starts_.empty())
        emit dataChanged(index(rowOf(first)), index(rowOf(last)), {SelectionXRole, SelectionWidthRole});
    emit selectionChanged();
}

void LogRows::selectLineAt(int place) {
    // Finds the whole line between newlines, however many rows it fills. Place 0 is treated apart
    // because lastIndexOf() takes -1 as the last character.
    const auto start = place > 0 ? text_.lastIndexOf('\n', place - 1) + 1 : 0;
    const auto end = text_.indexOf('\n', place);
    select(int(start), int(end < 0 ? text_.size() : end));
}

void LogRows::copySelection() const {
    if (hasSelection())
        QGuiApplication::clipboard()->setText(selectedText());
}

int LogRows::rowCount(const QModelIndex& parent) const { return parent.isValid() ? 0 : int(starts_.size()); }

QVariant LogRows::data(const QModelIndex& index, int role) const {
    const int row = index.row();
    const int start = starts_[size_t(row)];
    const int end = endOf(row);
    if (role == TextRole)
        return text_.mid(start, end - start);
    // Clamping to the row gives rows outside the selection a width of 0.
    const int from = std::clamp(std::min(from_, to_), start, end);
    const int to = std::clamp(std::max(from_, to_), start, end);
    return role == SelectionXRole ? xOf(row, from) : xOf(row, to) - xOf(row, from);
}

QHash<int, QByteArray> LogRows::roleNames() const {
    return {{TextRole, "text"}, {SelectionXRole, "selectionX"}, {SelectionWidthRole, "selectionWidth"}};
}
