/*
 * Translates the domain and code of a failed page load into an index of the client's list, by a
 * short rule for HTTP statuses and by a table for the other codes.
 */
#include "host/web/load_errors.h"

#include <QWebEngineLoadingInfo>

namespace {
struct KnownError {
    int code; ///< of the engine's network
    int status;
};
constexpr KnownError knownErrors[] = {
    {-3, 14},   {-7, 7},   {-21, 11}, {-100, 9},  {-101, 10}, {-102, 12}, {-103, 9},  {-105, 13},
    {-106, 11}, {-109, 6}, {-110, 3}, {-118, 7},  {-127, 18}, {-137, 13}, {-200, 1},  {-201, 2},
    {-202, 5},  {-206, 4}, {-207, 5}, {-310, 15}, {-320, 8},  {-324, 9},  {-338, 17},
};
} // namespace

int loadError(int domain, int code) {
    if (domain == QWebEngineLoadingInfo::HttpStatusCodeDomain)
        return code == 401 ? 17 : code == 407 ? 18 : 8;
    // The domain matters only for codes that the table lacks: -105 gives 13 in any domain but
    // HTTP's.
    for (const KnownError& known : knownErrors)
        if (known.code == code)
            return known.status;
    return domain == QWebEngineLoadingInfo::NoErrorDomain ? 0 : unexpectedError;
}
