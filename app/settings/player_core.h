#pragma once

/// Which of the three player cores plays videos. The numbers are what the preferences hold.
enum class PlayerCore {
    mediaKit = 0,
    videoPlayer = 1,
    fvp = 2,
};
