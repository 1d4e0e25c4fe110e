/*
 * Shows the live picture of a camera through an mpv player and writes single frames of it to
 * files. The constructor makes the player but loads nothing: the camera is opened when the
 * player's surface is ready, and the playback that then starts sets isReady_. Trouble on the way
 * ends in fail(), which keeps the text and emits changed().
 */
#include "app/social/people/photo_camera.h"

#include "platform/camera/cameras.h"

namespace {

// An empty text stands for no camera, and start() turns it into a problem that can be shown.
QString firstCamera() {
    const auto cameras = findCameras();
    return cameras.empty() ? QString() : QString::fromStdString(cameras.front());
}

} // namespace

bool PhotoCamera::isThereOne() { return !firstCamera().isEmpty(); }

PhotoCamera::PhotoCamera(QObject* parent)
    : PhotoCamera(firstCamera(), parent) {}

PhotoCamera::PhotoCamera(const QString& address, QObject* parent)
    : QObject(parent)
    , address_(address) {
    start();
}

void PhotoCamera::start() {
    if (address_.isEmpty())
        return fail(QStringLiteral("没有可用的摄像头"));
    // If the player cannot be made, player_ stays null, so picture() gives null and only the
    // problem text is left.
    try {
        // What the camera sees now, and not what it saw.
        player_ = std::make_unique<MpvHandle>(MpvHandle::Options{{"idle", "yes"},
                                                                 {"vo", "null"},
                                                                 {"ao", "null"},
                                                                 {"cache", "no"},
                                                                 {"untimed", "yes"},
                                                                 {"video-sync", "display-desync"},
                                                                 {"load-scripts", "no"},
                                                                 {"osd-level", "0"},
                                                                 {"screenshot-jpeg-quality", "95"}});
    } catch (const Failure& failure) {
        return fail(failure.message());
    }
    connect(player_.get(), &MpvHandle::surfaceChanged, this, &PhotoCamera::open);
    connect(player_.get(), &MpvHandle::playbackRestarted, this, [this] {
        isReady_ = true;
        emit changed();
    });
    connect(player_.get(), &MpvHandle::fileEnded, this, [this](qint64, int error) {
        if (error != 0)
            fail(QStringLiteral("摄像头无法打开，可能正被其他程序使用"));
    });
}

void PhotoCamera::open() {
    if (player_->surface() != MpvHandle::Surface::ready)
        return;
    const QVariantList command{"loadfile", address_};
    player_->command(command, [](const QVariant&) {});
}

void PhotoCamera::fail(const QString& problem) {
    isReady_ = false;
    problem_ = problem;
    emit changed();
}

Task<> PhotoCamera::save(QString file) {
    try {
        // "video" takes the frame at the size of the source and without mpv's on-screen display,
        // whatever the size of the item that shows it.
        const QVariantList command{"screenshot-to-file", file, "video"};
        co_await player_->command(command);
        emit taken(file);
    } catch (const Failure&) {
        fail(QStringLiteral("拍照失败，请重试"));
    }
}
