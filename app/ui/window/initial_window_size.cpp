#include "app/ui/window/initial_window_size.h"

#include "app/ui/window/desktop_window.h"

#include <algorithm>

namespace {
const QString widthKey = QStringLiteral("desktop_window_size_w");
const QString heightKey = QStringLiteral("desktop_window_size_h");
} // namespace

QSizeF computeInitialWindowSize(QSizeF screen, std::optional<QSizeF> saved) {
    const QSizeF least = DesktopWindow::minimumSize;
    if (saved && saved->width() <= screen.width() && saved->height() <= screen.height() &&
        saved->width() >= least.width() && saved->height() >= least.height())
        return *saved;
    return {std::min(1280.0, std::max(screen.width() - 48, 640.0)),
            std::min(820.0, std::max(screen.height() - 48, 480.0))};
}

std::optional<QSizeF> loadSavedWindowSize(const Preferences& preferences) {
    const std::optional<double> width = preferences.number(widthKey);
    const std::optional<double> height = preferences.number(heightKey);
    if (!width || !height)
        return std::nullopt;
    return QSizeF(*width, *height);
}

void storeWindowSize(Preferences& preferences, QSizeF size) {
    preferences.set(widthKey, size.width());
    preferences.set(heightKey, size.height());
}
