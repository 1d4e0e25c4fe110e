#include "platform/lottie/lottie_animation.h"

#include <QDir>
#include <QTemporaryDir>
#include <gtest/gtest.h>

namespace {

QByteArray withLayers(const QByteArray& layers, const QByteArray& assets = {}) {
    return R"({"v":"5.7.0","fr":30,"ip":0,"op":60,"w":100,"h":50,"assets":[)" + assets + R"(],"layers":[)" +
           layers + "]}";
}

QByteArray shapeLayer(const QByteArray& shapes) {
    return R"({"ty":4,"ind":1,"ip":0,"op":60,"st":0,"ks":{},"shapes":[)" + shapes + "]}";
}

const QByteArray kRedBox =
    R"({"ty":"gr","it":[{"ty":"rc","p":{"a":0,"k":[50,25]},"s":{"a":0,"k":[100,50]},"r":{"a":0,"k":0}},)"
    R"({"ty":"fl","c":{"a":0,"k":[1,0,0,1]},"o":{"a":0,"k":100}},{"ty":"tr"}]})";

QByteArray repeater(int copies) {
    return R"({"ty":"rp","c":{"a":0,"k":)" + QByteArray::number(copies) +
           R"(},"o":{"a":0,"k":0},"m":1,"tr":{}})";
}

QByteArray composition(const QByteArray& name, const QByteArray& layers) {
    return R"({"id":")" + name + R"(","layers":[)" + layers + "]}";
}

QByteArray compositionLayer(const QByteArray& name) {
    return R"({"ty":0,"ind":1,"refId":")" + name + R"(","ip":0,"op":60,"st":0,"w":100,"h":50,"ks":{}})";
}

} // namespace

TEST(LottieAnimation, DrawsFittedIntoTheAskedSize) {
    const auto animation = LottieAnimation::fromBytes(withLayers(shapeLayer(kRedBox)));
    ASSERT_TRUE(animation);
    EXPECT_EQ(animation->frameCount(), 60);
    EXPECT_EQ(animation->frameRate(), 30);
    EXPECT_EQ(animation->size(), QSize(100, 50));

    const QImage image = animation->render(999, {200, 200});
    EXPECT_EQ(image.size(), QSize(200, 200));
    EXPECT_EQ(image.pixelColor(100, 100), QColor(Qt::red));
    EXPECT_EQ(image.pixelColor(100, 20).alpha(), 0);
}

TEST(LottieAnimation, RefusesWhatCannotBeDrawnSafely) {
    const QByteArray group = R"({"ty":"gr","it":[)";
    // Ten of the next in each.
    QByteArray nested = composition("9", shapeLayer(kRedBox));
    for (int level = 8; level >= 0; --level) {
        const QByteArray next = compositionLayer(QByteArray::number(level + 1)) + ',';
        nested += ',' + composition(QByteArray::number(level), next.repeated(10).chopped(1));
    }
    const std::pair<const char*, QByteArray> cases[] = {
        {"empty", ""},
        {"no JSON", "GIF89a"},
        {"no animation", "{}"},
        {"cut short", withLayers(shapeLayer(kRedBox)).chopped(20)},
        {"megabytes", withLayers(shapeLayer(kRedBox)) + QByteArray(9 << 20, ' ')},
        {"groups without end",
         withLayers(shapeLayer(group.repeated(100'000) + QByteArray("]}").repeated(100'000)))},
        {"millions of copies", withLayers(shapeLayer(kRedBox + "," + repeater(5'000'000)))},
        {"a composition within itself",
         withLayers(compositionLayer("a"), composition("a", compositionLayer("a")))},
        {"millions of compositions", withLayers(compositionLayer("0"), nested)},
    };
    for (const auto& [name, json] : cases)
        EXPECT_FALSE(LottieAnimation::fromBytes(json)) << name;
    EXPECT_TRUE(LottieAnimation::fromBytes(withLayers(shapeLayer(kRedBox + "," + repeater(12)))));
}

TEST(LottieAnimation, DrawsALineOfCountlessDashesWhole) {
    const auto animation = LottieAnimation::fromBytes(withLayers(shapeLayer(
        R"({"ty":"gr","it":[{"ty":"rc","p":{"a":0,"k":[50,25]},"s":{"a":0,"k":[60,30]},"r":{"a":0,"k":0}},)"
        R"({"ty":"st","c":{"a":0,"k":[1,0,0,1]},"o":{"a":0,"k":100},"w":{"a":0,"k":10},"lc":1,"lj":1,)"
        R"("d":[{"n":"d","v":{"a":0,"k":0.00001}},{"n":"g","v":{"a":0,"k":10}}]},{"ty":"tr"}]})")));
    ASSERT_TRUE(animation);
    EXPECT_EQ(animation->render(0, {100, 50}).pixelColor(50, 10), QColor(Qt::red));
}

TEST(LottieAnimation, OpensNoPictures) {
    QImage secret(100, 50, QImage::Format_RGB32);
    secret.fill(Qt::blue);
    const QTemporaryDir folder;
    const QString path = folder.filePath("secret.png");
    ASSERT_TRUE(secret.save(path));
    QFile file(path);
    ASSERT_TRUE(file.open(QIODevice::ReadOnly));
    for (const QByteArray& source :
         {R"("e":0,"u":")" + folder.path().toUtf8() + R"(/","p":"secret.png")",
          R"("e":1,"u":"","p":"data:image/png;base64,)" + file.readAll().toBase64() + '"'}) {
        const auto animation = LottieAnimation::fromBytes(
            withLayers(R"({"ty":2,"ind":1,"refId":"i","ip":0,"op":60,"st":0,"ks":{}})",
                       R"({"id":"i","w":100,"h":50,)" + source + '}'));
        ASSERT_TRUE(animation);
        EXPECT_EQ(animation->render(0, {100, 50}).pixelColor(50, 25).alpha(), 0)
            << source.left(20).constData();
    }
}

TEST(LottieAnimation, DrawsEveryAnimationOfTheClient) {
    int files = 0;
    for (const char* folder : {"loading_animations", "animated_emojis"})
        for (const QFileInfo& info : QDir(QString(KIVORA_ASSETS "/") + folder).entryInfoList({"*.json"})) {
            ++files;
            QFile file(info.filePath());
            ASSERT_TRUE(file.open(QIODevice::ReadOnly));
            const auto animation = LottieAnimation::fromBytes(file.readAll());
            ASSERT_TRUE(animation) << qPrintable(info.fileName());
            EXPECT_NE(animation->render(0, {60, 60}),
                      animation->render(animation->frameCount() / 5, {60, 60}))
                << qPrintable(info.fileName()) << " does not move";
        }
    EXPECT_EQ(files, 9);
}
