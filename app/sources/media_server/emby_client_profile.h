#pragma once

#include <array>

/// How the client introduces itself. Some servers let in only clients that they know.
struct EmbyClientProfile {
    const char* name;
    const char* deviceName;
    const char* appName;
    const char* appVersion;
    const char* userAgent;
};

inline constexpr std::array<EmbyClientProfile, 4> embyClientProfiles{{
    {"web", "Chrome", "Emby Web", "4.8.10.0",
     "Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7) AppleWebKit/537.36 (KHTML, like Gecko) "
     "Chrome/131.0.0.0 "
     "Safari/537.36"},
    {"infuse", "iPad", "Infuse", "7.8.2",
     "Mozilla/5.0 (iPad; CPU OS 15_0 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Mobile/15E148"},
    {"emby", "Android", "Emby Mobile", "3.3.67",
     "Mozilla/5.0 (Linux; Android 14) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/131.0.0.0 Mobile "
     "Safari/537.36"},
    {"jellyfin", "Mobile", "Jellyfin", "10.9.6",
     "Mozilla/5.0 (Linux; Android 14) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/131.0.0.0 Mobile "
     "Safari/537.36"},
}};
