#include "platform/single_instance/single_instance.h"
#include "tests/support/wait_for.h"

#include <QTemporaryDir>
#include <QThread>
#include <gtest/gtest.h>

TEST(SingleInstance, RunsOncePerProfileHoweverSlowItIs) {
    QTemporaryDir profile;
    auto first = std::make_unique<SingleInstance>(profile.path());
    QStringList received;
    QObject::connect(first.get(), &SingleInstance::started,
                     [&](const QStringList& arguments) { received += arguments; });
    ASSERT_TRUE(first->start({}));
    const auto startAnother = [&](const QString& link) {
        return inBackground([folder = profile.path(), link] { return SingleInstance(folder).start({link}); });
    };

    const Task<bool> second = startAnother("kivora://room/一");
    QThread::msleep(1500);
    EXPECT_FALSE(waitFor(second));
    EXPECT_EQ(received, QStringList{"kivora://room/一"});

    const Task<bool> caughtByTheEnd = startAnother("kivora://room/二");
    QThread::msleep(200);
    first->stopListening();
    const Task<bool> afterwards = startAnother("kivora://room/二");
    QThread::msleep(200);
    EXPECT_EQ(received.size(), 1);
    first.reset();
    EXPECT_TRUE(waitFor(caughtByTheEnd));
    EXPECT_TRUE(waitFor(afterwards));
}
