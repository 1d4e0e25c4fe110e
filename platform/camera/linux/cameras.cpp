/*
 * Lists the video devices under /dev that can capture pictures, sorted by number, and turns their
 * paths into addresses for the player.
 */
#include "platform/camera/cameras.h"

#include <fcntl.h>
#include <linux/videodev2.h>
#include <sys/ioctl.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>

namespace {

/// A camera has more devices than the one with its picture.
bool givesPictures(const std::string& device) {
    const int file = open(device.c_str(), O_RDWR | O_NONBLOCK | O_CLOEXEC);
    if (file < 0)
        return false;
    v4l2_capability about{};
    const bool isAnswered = ioctl(file, VIDIOC_QUERYCAP, &about) == 0;
    close(file);
    // A driver that sets V4L2_CAP_DEVICE_CAPS describes this one node in device_caps, while
    // capabilities covers the whole hardware and would also let through its nodes without
    // pictures.
    const auto abilities = about.capabilities & V4L2_CAP_DEVICE_CAPS ? about.device_caps : about.capabilities;
    return isAnswered && abilities & V4L2_CAP_VIDEO_CAPTURE;
}

} // namespace

std::vector<std::string> findCameras() {
    std::vector<std::string> devices;
    std::error_code unreadable;
    // With the error code, an unreadable /dev gives an empty loop instead of an exception.
    for (const auto& entry : std::filesystem::directory_iterator("/dev", unreadable))
        if (entry.path().filename().string().starts_with("video") && givesPictures(entry.path()))
            devices.push_back(entry.path());
    // "video10" comes after "video9".
    std::ranges::sort(devices, {}, [](const std::string& path) { return std::pair(path.size(), path); });
    for (std::string& device : devices)
        device.insert(0, "av://v4l2:");
    return devices;
}
