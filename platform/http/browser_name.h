#pragma once

/// Some hosts of videos serve only browsers: whoever fetches a film calls itself one.
inline constexpr char browserUserAgent[] =
    "Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7) AppleWebKit/537.36 (KHTML, "
    "like Gecko) Chrome/138.0.0.0 Safari/537.36";
