#pragma once

#include <QColor>
#include <QFont>
#include <QImage>
#include <QRectF>

#include <cmath>
#include <vector>

/// A short text on its way over a picture. Times are seconds on the clock of whoever shows it.
struct FlyingText {
    QString text;
    QColor colour = Qt::white;
    /// Of the font, in logical pixels.
    double size = 16;
    double start = 0;
    double end = 0;
    /// To the left, in pixels a second, from the right edge. One that has none stands in the middle.
    double speed = 0;
    /// Its upper edge.
    double y = 0;

    /// Where its left edge is.
    double x(double now, double areaWidth, double textWidth) const {
        return speed > 0 ? areaWidth - speed * (now - start) : std::floor((areaWidth - textWidth) / 2);
    }
    bool flies(double now) const { return now >= start && now < end; }
};

/// What makes texts readable on any picture.
struct TextLook {
    /// The width of the dark line around the letters.
    double stroke = 1.5;
    /// A dark copy with soft edges, one pixel to the right and down.
    bool hasShadow = false;
    /// A thin frame in the colour of the text.
    bool hasFrame = false;

    bool operator==(const TextLook&) const = default;
};

/// Many texts drawn into one picture, so that the graphics card needs a single texture for all of them.
struct TextSheet {
    QImage image;
    /// Of each text, in logical pixels, with what surrounds the letters.
    std::vector<QSizeF> sizes;
    /// A text that is longer than the picture is wide comes in several.
    struct Piece {
        size_t text = 0;
        /// The part of the text, in logical pixels.
        QRectF part;
        /// Where it was drawn, in the picture's own pixels.
        QRectF source;
    };
    std::vector<Piece> pieces;
};

QFont flyingFont(const QFont& base, double size);

/// Takes a while for many texts: for workers. The scale is that of the screen.
TextSheet drawTexts(const std::vector<FlyingText>& texts, const QFont& font, const TextLook& look,
                    double scale);
