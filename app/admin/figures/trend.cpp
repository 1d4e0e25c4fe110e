/*
 * Computes where the grid, bars, line and labels of a chart stand, without drawing them. The
 * margins are taken off the given size, and the rest is scaled so that the highest value of either
 * figure reaches the top. Bars and line share that scale, and y grows downwards.
 */
#include "app/admin/figures/trend.h"

#include <cmath>

namespace {

constexpr double leftMargin = 34, rightMargin = 8, topMargin = 8, bottomMargin = 24;
constexpr int gridSteps = 3;

double highestValue(const std::vector<Trend::Day>& days) {
    // Starting at 1 keeps the division in trendGeometry() from meeting zero: days with nothing but
    // zeros lie on the baseline.
    double highest = 1;
    for (const Trend::Day& day : days)
        highest = std::max({highest, day.line, day.bar});
    return highest;
}

QString wholeNumber(double value) { return QString::number(std::round(value), 'f', 0); }

} // namespace

QString Trend::latestText() const {
    // Without days, both figures read 0.
    const Day latest = days.empty() ? Day() : days.back();
    return QStringLiteral("最新：%1 %2 · %3 %4")
        .arg(lineLabel, wholeNumber(latest.line), barLabel, wholeNumber(latest.bar));
}

// Cuts by position alone, so "2024-01-15T10:00" gives "01-15" too.
QString shortDateLabel(const QString& date) { return date.size() < 10 ? date : date.mid(5, 5); }

TrendGeometry trendGeometry(const std::vector<Trend::Day>& days, const QSizeF& size) {
    TrendGeometry geometry;
    if (days.empty())
        return geometry;
    const double width = std::max(1.0, size.width() - leftMargin - rightMargin);
    const double height = std::max(1.0, size.height() - topMargin - bottomMargin);
    const double baseline = topMargin + height;
    const double highest = highestValue(days);
    const auto yOf = [&](double value) { return baseline - value / highest * height; };

    for (int step = 0; step <= gridSteps; ++step) {
        const double share = double(step) / gridSteps;
        const double y = topMargin + height * share;
        geometry.grid.emplace_back(leftMargin, y, size.width() - rightMargin, y);
        // From the top down: a highest value of 10 gives 10, 7, 3 and 0.
        geometry.labels.push_back({{0, y - 7}, wholeNumber((1 - share) * highest)});
    }
    const bool isSingle = days.size() == 1;
    // The first and last day stand on the edges of the plot, so 14 days have 13 gaps. A single day
    // has none, and dividing by size() - 1 would be dividing by zero.
    const double step = isSingle ? width : width / double(days.size() - 1);
    const double barWidth = std::clamp(step * 0.42, 4.0, 18.0);
    double x = isSingle ? leftMargin + width / 2 : leftMargin;
    for (const Trend::Day& day : days) {
        // Half of a wide bar is wider than the margin beside the last one, and nothing is drawn beyond it.
        geometry.bars.emplace_back(QPointF(x - barWidth / 2, yOf(day.bar)),
                                   QPointF(std::min(x + barWidth / 2, size.width()), baseline));
        geometry.line.append({x, yOf(day.line)});
        x += step;
    }
    const double dateY = size.height() - 15;
    geometry.labels.push_back({{leftMargin, dateY}, shortDateLabel(days.front().date)});
    geometry.labels.push_back({{size.width() - 46, dateY}, shortDateLabel(days.back().date)});
    return geometry;
}
