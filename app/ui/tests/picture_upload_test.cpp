#include "app/ui/media/picture_upload.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QBuffer>
#include <QFile>
#include <gtest/gtest.h>

namespace {

/// A photo of a phone that was held upright: it lies on its side and says so.
QByteArray uprightPhoto(QSize size) {
    QImage image(size, QImage::Format_RGB32);
    image.fill(Qt::red);
    for (int y = 0; y < size.height(); ++y)
        for (int x = 0; x < size.width() / 2; ++x)
            image.setPixelColor(x, y, Qt::blue);
    QBuffer buffer;
    image.save(&buffer, "JPEG", 95);
    const QByteArray turned =
        QByteArray::fromHex("ffe1002245786966000049492a0008000000010012010300010000000600000000000000");
    return buffer.data().left(2) + turned + buffer.data().mid(2);
}

} // namespace

TEST(PictureUpload, SendsPhotosUprightAndWhatIsTransparentOnWhite) {
    TestService service({"--demo"});
    TestClient client{service.origin(), {}};
    waitFor(client.session.login("demo", "kivora-demo"));
    auto& api = client.context.get<ApiClient>();
    const auto send = [&](const QString& name, const QByteArray& bytes, const QString& address) {
        QFile file(client.folder.filePath(name));
        EXPECT_TRUE(file.open(QFile::WriteOnly) && file.write(bytes) == bytes.size());
        file.close();
        const MultipartField picture = waitFor(pictureToSend(file.fileName(), {300, 300}));
        return textAt(waitFor(sendPicture(api, address, {picture})), "url");
    };
    const auto received = [&](const QString& url) {
        return QImage::fromData(waitFor(client.http.send({.url = url})).body, "JPEG");
    };
    const QString avatar = send("照片 \"1\".jpg", uprightPhoto({1200, 800}), "/users/me/avatar");
    const QImage photo = received(avatar);
    EXPECT_EQ(photo.size(), QSize(200, 300));
    EXPECT_GT(photo.pixelColor(100, 20).blue(), 200);
    EXPECT_GT(photo.pixelColor(100, 280).red(), 200);

    QImage glass(50, 50, QImage::Format_ARGB32);
    glass.fill(Qt::transparent);
    QBuffer png;
    glass.save(&png, "PNG");
    EXPECT_EQ(send("glass.png", png.data(), "/users/me/avatar"), avatar)
        << "a person's picture keeps its address";
    EXPECT_EQ(received(avatar).pixelColor(25, 25), QColor(Qt::white));

    EXPECT_THROW(waitFor(pictureToSend(client.folder.filePath("none.png"), {300, 300})), Failure);
    const QByteArray whole = uprightPhoto({1200, 800});
    for (const QByteArray& cut : {whole.left(whole.size() / 2), png.data().chopped(20)})
        EXPECT_THROW(send("half.jpg", cut, "/users/me/avatar"), Failure);
    const auto refusal = [&](const Multipart& form) {
        try {
            waitFor(sendPicture(api, "/api/reviews/images", form));
        } catch (const Failure& failure) {
            return failure.message();
        }
        return QString();
    };
    EXPECT_EQ(refusal({{.name = "file", .data = "no picture"}}), "只支持 JPEG 图片");
    service.breakNext({.path = "/api/reviews/images", .status = 413});
    EXPECT_EQ(refusal({{.name = "file", .data = "x"}}), "文件太大，请换一张小一点的图片");
}
