#pragma once

#include "service/common/message.h"

#include <algorithm>

/// Which part of a long list a request asks for: ?page=2&page_size=20.
struct PageOf {
    int number;
    int size;

    explicit PageOf(const Request& request)
        : number(std::max(request.query["page"].toInt(), 1))
        , size(std::clamp(request.query["page_size"].toInt(), 1, 100)) {}
    qint64 first() const { return (number - 1) * qint64(size); }
    /// How many pages there are for so many entries.
    int countOf(int total) const { return (total + size - 1) / size; }
};
