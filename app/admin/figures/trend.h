#pragma once

#include "platform/text/json.h"

#include <QPolygonF>
#include <QQmlEngine>

/// Two figures of each day, the oldest first. A chart draws one as a line and the other as bars.
struct Trend {
    Q_GADGET
    QML_VALUE_TYPE(trend)
    Q_PROPERTY(QString lineLabel MEMBER lineLabel CONSTANT)
    Q_PROPERTY(QString barLabel MEMBER barLabel CONSTANT)
    /// For those who do not see the chart.
    Q_PROPERTY(QString description MEMBER description CONSTANT)
    Q_PROPERTY(int dayCount READ dayCount CONSTANT)
    Q_PROPERTY(QString latestText READ latestText CONSTANT)

public:
    struct Day {
        QString date;
        double line = 0;
        double bar = 0;
        bool operator==(const Day&) const = default;
    };

    QString lineLabel;
    QString barLabel;
    QString description;
    std::vector<Day> days;

    int dayCount() const { return int(days.size()); }
    QString latestText() const;
    bool operator==(const Trend&) const = default;
};

/// "01-15" of "2024-01-15"; a shorter text as it is.
QString shortDateLabel(const QString& date);

/// Where everything stands in a chart.
struct TrendGeometry {
    struct Label {
        QPointF topLeft;
        QString text;
    };
    static constexpr double labelWidth = 60;

    /// All from the left edge of the plot to its right one.
    std::vector<QLineF> grid;
    std::vector<QRectF> bars;
    /// One point for each day.
    QPolygonF line;
    std::vector<Label> labels;
};
TrendGeometry trendGeometry(const std::vector<Trend::Day>& days, const QSizeF& size);
