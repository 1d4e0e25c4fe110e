#pragma once

#include "platform/colour/colour_scheme.h"

#include <QColor>
#include <QStringList>

#include <array>

/// One text style: pixels, weight from 100 to 900, and pixels between letters.
struct TextStyle {
    int size;
    int weight;
    double letterSpacing = 0;
};

/// The text styles from the largest display to the smallest label, with the fonts and the colour of plain
/// text.
struct TextTheme {
    std::array<TextStyle, 15> styles;
    QStringList fonts;
    uint32_t colour;
};

/// What an outlined button looks like.
struct OutlinedComponentTheme {
    uint32_t foreground;
    QColor outline;
    int outlineWidth;
    int radius;
    int labelWeight;
};

/// Everything that differs between a light and a dark client.
struct AppTheme {
    bool isDark;
    ColourScheme colours;
    TextTheme text;
    OutlinedComponentTheme outlined;
};
