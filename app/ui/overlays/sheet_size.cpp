#include "app/ui/overlays/sheet_size.h"

#include <algorithm>

QSizeF responsiveSheetSize(QSizeF window, double heightFactor) {
    const bool isLandscape = window.width() > window.height();
    const bool isColumn = isLandscape || window.width() >= 600;
    // So low a window would leave a sheet no room for its content.
    if (isLandscape && window.height() < 480)
        heightFactor = 0.9;
    return {isColumn ? std::min(640.0, window.width()) : window.width(), window.height() * heightFactor};
}
