#pragma once

#include "app/core/screen.h"

#include <QTemporaryDir>

/// Where a page gets pictures from: the person's files or, where there is one, the camera. A member of the
/// page's class; what was taken goes with it.
class PhotoSource {
public:
    explicit PhotoSource(const Screen& page)
        : page_(page) {}

    /// The file of the picture, or none.
    Task<std::optional<QString>> choose(QString title);

private:
    const Screen& page_;
    std::optional<QTemporaryDir> taken_;
    int count_ = 0;
};
