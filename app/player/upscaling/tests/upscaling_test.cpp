#include "app/player/core/base_player_core.h"
#include "app/player/core/tests/test_media.h"
#include "app/player/upscaling/shaders_controller.h"
#include "platform/mpv/mpv_video_item.h"
#include "tests/support/wait_for.h"

#include <QPainter>
#include <QProcess>
#include <QQuickWindow>
#include <QTemporaryDir>

#include <gtest/gtest.h>

namespace {

void write(const QString& path, const QByteArray& content) {
    QFile file(path);
    ASSERT_TRUE(file.open(QIODevice::WriteOnly));
    file.write(content);
}

TEST(Shaders, AreCopiedWhole) {
    const QTemporaryDir folder;
    const ShadersController shaders(folder.path());
    const auto areWhole = [&] {
        for (const int type : {2, 3})
            for (const QString& file : shaders.shadersFor(type))
                // The last line of each ends its last function.
                if (QFile copy(file); !copy.open(QIODevice::ReadOnly) || !copy.readAll().endsWith("}\n"))
                    return false;
        return true;
    };
    waitFor(shaders.copyShaders());
    EXPECT_TRUE(areWhole());
    write(shaders.shadersFor(3).last(), "//!HOOK MAIN");
    EXPECT_FALSE(areWhole());
    waitFor(shaders.copyShaders());
    EXPECT_TRUE(areWhole());
    QDir(shaders.folder()).removeRecursively();
    waitFor(shaders.copyShaders());
    EXPECT_TRUE(areWhole());
    EXPECT_TRUE(shaders.shadersFor(1).isEmpty());

    write(folder.filePath("file"), "no folder");
    EXPECT_THROW(waitFor(ShadersController(folder.filePath("file")).copyShaders()), Failure);
}

/// Lines and areas as drawn films have them.
QImage drawing(QSize size) {
    QImage image(size, QImage::Format_RGB32);
    image.fill(QColor(240, 220, 190));
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(QPen(QColor(40, 30, 50), 2.5));
    painter.setBrush(QColor(200, 90, 80));
    painter.drawEllipse(QPointF(70, 70), 45, 52);
    painter.setBrush(Qt::white);
    painter.drawEllipse(QPointF(55, 60), 9, 13);
    painter.drawEllipse(QPointF(85, 60), 9, 13);
    for (int line = 0; line < 7; ++line)
        painter.drawLine(QPointF(128 + line * 8, 12), QPointF(118 + line * 11, 132));
    return image;
}

/// A window that shows a film half as large as itself, made of a drawing.
class Upscaling : public testing::Test {
protected:
    static void SetUpTestSuite() {
        QQuickWindow::setGraphicsApi(QSGRendererInterface::OpenGL);
        testMediaFolder();
    }

    void SetUp() override {
        original.scaled(original.size() / 2, Qt::IgnoreAspectRatio, Qt::SmoothTransformation)
            .save(folder.filePath("drawing.png"));
        const QString film = folder.filePath("drawing.mkv");
        ASSERT_EQ(
            QProcess::execute("ffmpeg", {"-loglevel", "error", "-loop", "1", "-framerate", "5", "-i",
                                         folder.filePath("drawing.png"), "-t", "300", "-c", "copy", film}),
            0);
        window.resize(original.size());
        item.setParentItem(window.contentItem());
        item.setSize(original.size());
        window.show();
        waitFor(core->open({film}));
        item.setPlayer(core->videoOutput());
        ASSERT_TRUE(waitUntil([this] { return fault() < 1000; }));
        plain = fault();
    }
    void TearDown() override { item.setPlayer(nullptr); }

    /// How far what is shown is from the drawing: the mean squared difference of the colours.
    double fault() {
        const QImage shown = window.grabWindow().convertToFormat(QImage::Format_RGB32);
        double sum = 0;
        for (int y = 0; y < original.height(); ++y)
            for (int x = 0; x < original.width(); ++x) {
                const QRgb one = shown.pixel(x, y);
                const QRgb other = original.pixel(x, y);
                sum += std::pow(qRed(one) - qRed(other), 2) + std::pow(qGreen(one) - qGreen(other), 2) +
                       std::pow(qBlue(one) - qBlue(other), 2);
            }
        return sum / 3 / original.width() / original.height();
    }
    /// Drawing by software takes seconds before the first picture.
    bool becomes(const std::function<bool(double)>& wanted) {
        return waitUntil([&] { return wanted(fault()); }, 100000);
    }

    const QImage original = drawing({192, 144});
    QTemporaryDir folder;
    SystemClock clock;
    std::unique_ptr<BasePlayerCore> core = createPlayerCore(PlayerCore::mediaKit, clock);
    QQuickWindow window;
    MpvVideoItem item;
    double plain = 0;
};

TEST_F(Upscaling, SharpensADrawnFilmAsItPlaysOrStands) {
    const ShadersController shaders(folder.path());
    waitFor(shaders.copyShaders());
    for (const int type : {2, 3}) {
        SCOPED_TRACE(type);
        waitFor(core->setShaders(shaders.shadersFor(type)));
        EXPECT_TRUE(becomes([&](double fault) { return fault < 0.6 * plain; }));
        waitFor(core->pause());
        waitFor(core->setShaders(shaders.shadersFor(1)));
        EXPECT_TRUE(becomes([&](double fault) { return std::abs(fault - plain) < 1; }));
    }
}

TEST_F(Upscaling, GoesOnWithoutAShaderThatTheDriverRefuses) {
    int refusals = 0;
    QObject::connect(core.get(), &BasePlayerCore::shadersRefused, core.get(), [&] { ++refusals; });
    const QString shader = folder.filePath("refused.glsl");
    write(shader, "//!HOOK MAIN\n//!BIND HOOKED\nvec4 hook() { return unknown; }\n");
    waitFor(core->setShaders({shader}));
    EXPECT_TRUE(becomes([&](double) { return refusals > 0; }));
    EXPECT_TRUE(becomes([&](double fault) { return std::abs(fault - plain) < 1; }));
    const milliseconds before = core->state().position;
    EXPECT_TRUE(waitUntil([&] { return core->state().position > before; }));
    EXPECT_EQ(refusals, 1);
}

} // namespace
