/*
 * Runs PhotoCamera on mpv's generated sources in a real window, because the camera is opened only
 * once the player has a surface, which the MpvVideoItem provides. Covers the saved photo, the
 * reports of a missing picture and the destruction of a camera while it starts.
 */
#include "app/social/people/photo_camera.h"
#include "platform/mpv/mpv_video_item.h"
#include "tests/support/wait_for.h"

#include <QImage>
#include <QQuickWindow>
#include <QTemporaryDir>

#include <gtest/gtest.h>

namespace {

struct PhotoCameraTest : testing::Test {
    // Qt accepts the graphics API only before the first window is made. The fixture's window is a
    // member, so its constructor would be too late.
    static void SetUpTestSuite() { QQuickWindow::setGraphicsApi(QSGRendererInterface::OpenGL); }

    PhotoCameraTest() {
        window.resize(320, 240);
        item.setParentItem(window.contentItem());
        item.setSize(QSizeF(320, 240));
        window.show();
    }

    QQuickWindow window;
    MpvVideoItem item;
};

TEST_F(PhotoCameraTest, TakesWhatItShows) {
    const QTemporaryDir folder;
    PhotoCamera camera(QStringLiteral("av://lavfi:color=red:size=640x480"), nullptr);
    QString photo;
    QObject::connect(&camera, &PhotoCamera::taken, [&](const QString& file) { photo = file; });
    item.setPlayer(camera.picture());
    ASSERT_TRUE(waitUntil([&] { return camera.isReady(); }));
    camera.take(folder.filePath("1.jpg"));
    ASSERT_TRUE(waitUntil([&] { return !photo.isEmpty(); }));
    const QImage picture(photo);
    // The photo has the 640x480 of the source and not the 320x240 of the window. JPEG shifts
    // colours a little, so red is checked by bounds.
    EXPECT_EQ(picture.size(), QSize(640, 480));
    EXPECT_GT(picture.pixelColor(320, 240).red(), 200);
    EXPECT_LT(picture.pixelColor(320, 240).green(), 60);
}

TEST_F(PhotoCameraTest, SaysWhenThereIsNoPicture) {
    EXPECT_EQ(PhotoCamera(QString(), nullptr).problem(), "没有可用的摄像头");
    PhotoCamera camera(QStringLiteral("av://v4l2:/dev/none"), nullptr);
    item.setPlayer(camera.picture());
    EXPECT_TRUE(waitUntil([&] { return !camera.problem().isEmpty(); }));
    EXPECT_FALSE(camera.isReady());
}

TEST_F(PhotoCameraTest, ClosesWhileItStarts) {
    // Ten cameras, destroyed after pauses of 0, 4 and so on up to 36, to meet different stages of
    // the start.
    for (int pause = 0; pause < 40; pause += 4) {
        PhotoCamera camera(QStringLiteral("av://lavfi:testsrc2=size=1280x720"), nullptr);
        item.setPlayer(camera.picture());
        runFor(pause);
    }
}

} // namespace
