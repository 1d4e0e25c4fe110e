#pragma once

#include <QString>

/// How many bytes are written, which differs from screen to screen.
struct SizeStyle {
    /// Behind the point, from KB on.
    int decimals = 1;
    /// Fewer decimals where the number would have more digits than these.
    int mostDigits = 9;
    bool hasBlank = true;
};

/// Bytes as people read them, in units of 1024: "512 B", "1.5 KB", "2.0 GB". With {2, 3}: "1.50 KB", "10.0
/// KB", "100 KB"; with {1, 2, false}: "1.5GB", "734MB".
QString sizeText(double bytes, const SizeStyle& style = {});

/// Seconds as a player shows them: "1:05", "1:02:05"; below 0 is 0.
QString clockText(qint64 seconds);
/// The same with two digits from the minutes on: "01:05", "1:02:05".
QString paddedClockText(qint64 seconds);
/// The same in minutes, which go on after the sixtieth: "1:05", "62:05".
QString minutesText(qint64 seconds);
