#include "app/ui/media/picture_cost.h"
#include "platform/http/tests/raw_server.h"
#include "platform/saved_file/saved_file.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QBuffer>
#include <QDir>
#include <QImageWriter>
#include <QQuickItem>
#include <gtest/gtest.h>

namespace {

QByteArray png(QSize size, Qt::GlobalColor left = Qt::red, Qt::GlobalColor right = Qt::blue) {
    QImage image(size, QImage::Format_RGB32);
    for (int x = 0; x < size.width(); ++x)
        for (int y = 0; y < size.height(); ++y)
            image.setPixelColor(x, y, x < size.width() / 2 ? left : right);
    QBuffer buffer;
    image.save(&buffer, "PNG");
    return buffer.data();
}

} // namespace

TEST(PictureDecoderTest, GivesWhatIsShown) {
    const QByteArray wide = png({200, 100});
    const struct {
        PictureShape shape;
        QSize size;
    } cases[] = {
        {{{50, 50}, true, 0}, {50, 50}},      {{{50, 50}, false, 0}, {50, 25}},
        {{{400, 400}, true, 0}, {100, 100}},  {{{400, 400}, false, 0}, {200, 100}},
        {{{400, 400}, true, 20}, {400, 400}}, {{}, {200, 100}},
    };
    for (const auto& [shape, size] : cases)
        EXPECT_EQ(decodePicture(wide, shape).size(), size) << shape.room.width();

    const QImage round = decodePicture(wide, {{40, 40}, true, 20});
    EXPECT_EQ(round.pixelColor(0, 0).alpha(), 0);
    EXPECT_EQ(round.pixelColor(5, 20), QColor(Qt::red));
    EXPECT_EQ(round.pixelColor(35, 20), QColor(Qt::blue));
    for (const char* other : {"<html>", "<svg xmlns='http://www.w3.org/2000/svg' width='9' height='9'/>"})
        EXPECT_THROW(decodePicture(other, {}), Failure) << other;
}

TEST(PictureDecoderTest, ShowsAPictureThatWasCutShortAsFarAsItGoes) {
    QImage noise(400, 400, QImage::Format_RGB32);
    for (int y = 0; y < 400; ++y)
        for (int x = 0; x < 400; ++x)
            noise.setPixelColor(x, y, QColor(200 + (x * y * 31) % 50, (x * 7 + y * 13) % 50, 0));
    for (const char* format : {"PNG", "JPEG"}) {
        QBuffer file;
        ASSERT_TRUE(noise.save(&file, format));
        EXPECT_FALSE(isCutShort(file.data()));
        const QByteArray half = file.data().left(file.size() / 2);
        EXPECT_TRUE(isCutShort(half));
        const QImage shown = decodePicture(half, {{100, 100}, true, 0});
        EXPECT_EQ(shown.size(), QSize(100, 100));
        EXPECT_GT(shown.pixelColor(50, 10).red(), 150) << format;
        EXPECT_LT(shown.pixelColor(50, 90).red(), 150) << format;
    }
}

TEST(PictureDecoderTest, ReadsPhotosOfEverySizeForWhoWantsToSeeAllOfThem) {
    QBuffer photo;
    photo.open(QBuffer::WriteOnly);
    ASSERT_TRUE(QImage(10000, 7000, QImage::Format_Mono).save(&photo, "BMP"));
    const QSize shown = decodePicture(photo.data(), {.isCropped = false}).size();
    EXPECT_LE(double(shown.width()) * shown.height(), 33e6);
    EXPECT_NEAR(double(shown.width()) / shown.height(), 10.0 / 7, 0.001);
    EXPECT_THROW(decodePicture(photo.data(), {{50, 50}}), Failure) << "too much memory for a thumbnail";
}

TEST(PictureDecoderTest, KnowsHowLargeAGifIsWhoseFirstFrameIsOnePixel) {
    const auto gif = [](const QByteArray& size) {
        return QByteArray::fromHex("474946383961" + size + "800000ff000000ff00" + "2c000000000100010000" +
                                   "0202440100" + "3b");
    };
    const PictureShape place{{50, 50}, false};
    EXPECT_EQ(decodePicture(gif("c8006400"), place).size(), QSize(50, 25));
    EXPECT_THROW(decodePicture(gif("f82af82a"), place), Failure) << "11,000 pixels each way";
}

TEST(PictureDecoderTest, KeepsNoHugeJpegInMemoryForItsPlace) {
    const auto jpeg = [](bool isRefined) {
        QBuffer file;
        QImageWriter writer(&file, "jpeg");
        writer.setProgressiveScanWrite(isRefined);
        writer.write(QImage(8, 8, QImage::Format_RGB32));
        return file.data();
    };
    const auto oneColourAfterTheOther = QByteArray::fromBase64(
        "/9j/4AAQSkZJRgABAQAAAQABAAD/2wBDABALDA4MChAODQ4SERATGCgaGBYWGDEjJR0oOjM9PDkzODdASFxOQERXRTc4UG1RV19i"
        "Z2hnPk1xeXBkeFxlZ2P/2wBDARESEhgVGC8aGi9jQjhCY2NjY2NjY2NjY2NjY2NjY2NjY2NjY2NjY2NjY2NjY2NjY2NjY2NjY2Nj"
        "Y2NjY2NjY2P/wAARCAAIAAgDASIAAhEBAxEB/8QAFAABAAAAAAAAAAAAAAAAAAAABf/EABQQAQAAAAAAAAAAAAAAAAAAAAD/2gAI"
        "AQEAAD8AFf/EABQBAQAAAAAAAAAAAAAAAAAAAAX/xAAUEQEAAAAAAAAAAAAAAAAAAAAA/9oACAECEQA/AC3/xAAUAQEAAAAAAAAA"
        "AAAAAAAAAAAG/8QAFBEBAAAAAAAAAAAAAAAAAAAAAP/aAAgBAxEAPwB4/9k=");
    const auto claimHuge = [](QByteArray file) {
        const qsizetype head = std::max(file.indexOf("\xFF\xC0"), file.indexOf("\xFF\xC2"));
        return file.replace(head + 5, 4, "\x36\xB0\x36\xB0"); // 14,000 each way
    };
    const PictureShape place{{50, 50}};
    EXPECT_EQ(decodePicture(claimHuge(jpeg(false)), place).size(), QSize(50, 50))
        << "made smaller while it is read";
    for (const QByteArray& file : {jpeg(true), oneColourAfterTheOther}) {
        EXPECT_EQ(decodePicture(file, place).size(), QSize(8, 8));
        EXPECT_THROW(decodePicture(claimHuge(file), place), Failure);
    }
}

TEST(PictureDecoderTest, UnpacksNoSmallFileToGigabytes) {
    const auto saved = [](const QImage& picture, const char* format) {
        QBuffer file;
        QImageWriter writer(&file, format);
        writer.setProgressiveScanWrite(true);
        EXPECT_TRUE(writer.write(picture)) << format;
        return file.data();
    };
    QImage dot(8, 8, QImage::Format_RGB32);
    dot.fill(Qt::red);
    const QByteArray elevenThousand = QByteArray::fromHex("f82a0000"),
                     belowZero = QByteArray::fromHex("08d5ffff");
    const QByteArray jpeg = saved(dot, "jpeg");
    const qsizetype turn = jpeg.indexOf("\xFF\xDA");
    const QByteArray sameTurn = jpeg.mid(turn, jpeg.indexOf('\xFF', turn + 2) - turn);
    const struct {
        const char* why;
        QByteArray file;
    } refused[] = {
        {"only colours are read in parts", saved(QImage(11000, 11000, QImage::Format_Mono), "png")},
        {"a height below zero", saved(dot, "bmp").replace(18, 8, elevenThousand + belowZero)},
        {"a format that may hold pictures of any size", saved(dot, "ico")},
        {"the same turn again and again", QByteArray(jpeg).insert(turn, sameTurn.repeated(200))},
    };
    for (const auto& [why, file] : refused)
        EXPECT_THROW(decodePicture(file, {{50, 50}}), Failure) << why;
    EXPECT_EQ(decodePicture(QByteArray(jpeg).insert(turn, sameTurn.repeated(20)), {{50, 50}}).width(), 8);

    dot.setText("Comment", QString(1'000'000, 'a'));
    const QByteArray described = saved(dot, "png");
    EXPECT_GT(described.size(), 1000);
    EXPECT_LT(onlyWhatIsShown(described).size(), 200);
    EXPECT_EQ(decodePicture(described, {{50, 50}}).pixelColor(4, 4), QColor(Qt::red));
}

TEST(QrPictureTest, IsThereWhereACodeCanBe) {
    TestClient client;
    const auto picture = client.create("QrPicture {}");
    for (const auto& [length, isThere] : {std::pair(0, false), {20, true}, {2900, true}, {5000, false}}) {
        picture->setProperty("content", QString(length, 'x'));
        EXPECT_EQ(picture->property("isThere"), isThere) << length;
    }
}

TEST(PictureStoreTest, FetchesEachPictureOnceAndSendsItsHeaders) {
    TestClient client;
    RawServer server([](const QByteArray&) { return answer(200, png({20, 20})); });
    PictureRequest small{.source = server.url("/a?sign=1"),
                         .headers = {{"Referer", "https://example.org/"}},
                         .cacheKey = "a",
                         .shape = {{10, 10}, true, 0}};
    PictureRequest large = small;
    large.shape.room = {20, 20};
    CancelSource cancel;
    const Task<QImage> first = client.pictures.load(small, cancel.token());
    const Task<QImage> second = client.pictures.load(large, cancel.token());
    EXPECT_EQ(waitFor(first).width(), 10);
    EXPECT_EQ(waitFor(second).width(), 20);
    EXPECT_FALSE(client.pictures.atHand(small).isNull());

    const QDir kept(client.folder.filePath("cache/pictures"));
    EXPECT_TRUE(waitUntil([&] { return kept.entryList(QDir::Files).size() == 1; }));
    // A new start of the program, and an address that was signed anew.
    PictureStore later(client.http, client.clock, client.folder.filePath("cache/pictures"));
    small.source = server.url("/a?sign=2");
    EXPECT_EQ(waitFor(later.load(small, cancel.token())).width(), 10);
    ASSERT_EQ(server.requests().size(), 1);
    EXPECT_TRUE(server.requests()[0].contains("Referer: https://example.org/"));
}

TEST(PictureStoreTest, WhoHasStoppedWaitingNeedsNoError) {
    TestClient client;
    QStringList errors;
    setUnobservedErrorHandler([&](const std::exception_ptr& error) { errors << errorText(error); });
    RawServer server([](const QByteArray&) { return answer(404); });
    const PictureRequest request{.source = server.url("/user7_icon.jpg")};
    auto gone = std::make_unique<CancelSource>();
    const CancelSource there;
    client.pictures.load(request, gone->token());
    const Task<QImage> other = client.pictures.load(request, there.token());
    gone.reset();
    EXPECT_THROW(waitFor(other), Failure);
    runFor(10);
    EXPECT_EQ(errors, QStringList());
    setUnobservedErrorHandler({});
}

TEST(PictureStoreTest, FailsForWhatIsNoPicture) {
    TestClient client;
    RawServer server([](const QByteArray& request) {
        return request.contains("/missing") ? answer(404, png({20, 20})) : answer(200, png({900, 900}));
    });
    const CancelSource cancel;
    PictureRequest missing{.source = server.url("/missing")};
    PictureRequest large{.source = server.url("/large"), .maxBytes = 100};
    for (const PictureRequest& request : {missing, large, PictureRequest{.source = "qrc:/none.png"}})
        EXPECT_THROW(waitFor(client.pictures.load(request, cancel.token())), Failure);
}

TEST(PictureStoreTest, SlowHostsHoldUpNobodyElse) {
    TestClient client;
    RawServer slow([](const QByteArray&) { return RawAnswer{"HTTP/1.1 200 X\r\n", false}; });
    RawServer server([](const QByteArray&) { return answer(200, png({20, 20})); });
    const CancelSource cancel;
    std::vector<Task<QImage>> waiting;
    for (int i = 0; i < 12; ++i)
        waiting.push_back(
            client.pictures.load({.source = slow.url("/" + QString::number(i))}, cancel.token()));
    ASSERT_TRUE(waitUntil([&] { return slow.requests().size() == 6; }));
    const Task<QImage> good = client.pictures.load({.source = server.url()}, cancel.token());
    runFor(200);
    EXPECT_FALSE(good.isDone());
    client.clock.advance(3s);
    EXPECT_EQ(waitFor(good).width(), 20);
}

TEST(PictureStoreTest, ReadsOnlyTheFileThatWasChosen) {
    TestClient client;
    const QString path = client.folder.filePath("photo.png");
    saveFile(path, png({20, 20}));
    const QString photo = QUrl::fromLocalFile(path).toString();
    const CancelSource cancel;
    const auto read = [&](const QString& source, bool isChosen) {
        const PictureRequest request{.source = source, .isChosenFile = isChosen};
        return waitFor(client.pictures.load(request, cancel.token())).width();
    };
    EXPECT_THROW(read(photo, false), Failure);
    EXPECT_EQ(read(photo, true), 20);
    EXPECT_THROW(read("file:///dev/zero", true), Failure);
}

TEST(RemoteImageTest, ShowsTheNewPictureOfAnOldAddress) {
    TestClient client;
    int side = 10;
    RawServer server([&](const QByteArray& request) {
        const QByteArray tag = '"' + QByteArray::number(side) + '"';
        if (request.contains("If-None-Match: " + tag))
            return answer(304);
        return answer(200, png({side, side}), "ETag: " + tag + "\r\n");
    });
    const QByteArray image =
        "RemoteImage { isFullSize: true; mayChange: true; width: 40; height: 40; source: '" +
        server.url("/user7_icon.jpg").toUtf8() + "' }\n";
    const auto root =
        client.create("Window { id: root; width: 100; height: 100; visible: true\n"
                      "property bool isOpen: false; property int side: first.pictureSize.width\n" +
                      QByteArray(image).insert(13, " id: first;") +
                      "Loader { active: root.isOpen; sourceComponent: " + image + "} }");
    const auto shows = [&](int wanted) {
        return waitUntil([&] { return root->property("side") == wanted; });
    };
    const auto openAnother = [&] {
        client.clock.advance(6min);
        root->setProperty("isOpen", false);
        root->setProperty("isOpen", true);
    };
    ASSERT_TRUE(shows(10));
    runFor(50);
    openAnother();
    ASSERT_TRUE(waitUntil([&] { return server.requests().size() == 2; }));
    side = 20;
    openAnother();
    EXPECT_TRUE(shows(20)) << "also where it was shown before";
    EXPECT_EQ(server.requests().size(), 3);
    waitFor(client.pictures.replace(server.url("/user7_icon.jpg"), png({30, 30})));
    EXPECT_TRUE(shows(30));
    EXPECT_EQ(server.requests().size(), 3) << "one's own is at hand";
}

TEST(RemoteImageTest, ComesOnceItsServerIsBack) {
    TestClient client;
    int status = 503;
    RawServer server([&](const QByteArray&) { return answer(status, png({40, 40})); });
    const auto root =
        client.create("Window { width: 100; height: 100; visible: true; property string source\n"
                      "RemoteImage { objectName: 'picture'; width: 40; height: 40; source: "
                      "parent.Window.window.source } }");
    const auto* picture = root->findChild<QQuickItem*>("picture");
    const auto hasStatus = [&](int wanted) { return picture->property("status").toInt() == wanted; };
    root->setProperty("source", server.url("/"));
    ASSERT_TRUE(waitUntil([&] { return hasStatus(3); }));
    client.clock.advance(4s);
    ASSERT_TRUE(waitUntil([&] { return server.requests().size() == 2; }));
    status = 200;
    EXPECT_TRUE(waitUntil([&] {
        client.clock.advance(1s);
        return hasStatus(2);
    }));
    // Nobody asks again for what is there, or for what the server does not have.
    status = 404;
    root->setProperty("source", server.url("/missing"));
    ASSERT_TRUE(waitUntil([&] { return hasStatus(3); }));
    const qsizetype asked = server.requests().size();
    client.clock.advance(60s);
    EXPECT_EQ(server.requests().size(), asked);
}

TEST(RemoteImageTest, AListOfThousandsAsksOnlyForWhatIsLookedAt) {
    TestClient client;
    RawServer server([](const QByteArray&) { return answer(200, png({40, 40})); });
    const auto root = client.create("Window { width: 300; height: 400; visible: true\n"
                                    "property string base: ''\n"
                                    "ListView { objectName: 'list'; anchors.fill: parent; model: 5000\n"
                                    "delegate: RemoteImage { required property int index\n"
                                    "width: 40; height: 40; source: base + index } } }");
    root->setProperty("base", server.url("/"));
    auto* list = root->findChild<QQuickItem*>("list");
    const auto lastShown = [&] {
        QQuickItem* last = nullptr;
        QMetaObject::invokeMethod(list, "itemAtIndex", Q_RETURN_ARG(QQuickItem*, last), Q_ARG(int, 4999));
        return last && last->property("isShown").toBool();
    };
    for (int y = 0; y < 5000 * 40 - 400; y += 1000) {
        list->setProperty("contentY", y);
        QCoreApplication::processEvents();
    }
    list->setProperty("contentY", 5000 * 40 - 400);
    EXPECT_TRUE(waitUntil(lastShown));
    EXPECT_LT(server.requests().size(), 1000);
}
