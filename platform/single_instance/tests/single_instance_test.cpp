#include "platform/single_instance/single_instance.h"
#include "tests/support/wait_for.h"

#include <QTemporaryDir>
#include <QThread>
#include <gtest/gtest.h>

#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

TEST(SingleInstance, NothingLeftBehindKeepsItFromStarting) {
    QTemporaryDir profile;
    // A program that was killed, on another machine or on a full disk, left it.
    QFile old(profile.filePath("running.lock"));
    ASSERT_TRUE(old.open(QIODevice::WriteOnly));
    const pid_t killed = fork();
    if (killed == 0) {
        SingleInstance(profile.path()).start({});
        kill(getpid(), SIGKILL);
    }
    waitpid(killed, nullptr, 0);
    SingleInstance first(profile.path());
    int starts = 0;
    QObject::connect(&first, &SingleInstance::started, [&] { ++starts; });
    EXPECT_TRUE(first.start({}));
    EXPECT_EQ(QDir(profile.path()).entryList(QDir::Files), QStringList{"running.lock"});
    EXPECT_FALSE(waitFor(inBackground([folder = profile.path()] {
        return SingleInstance(folder).start({"kivora://room/" + QString(70'000, '1')});
    })));
    EXPECT_EQ(starts, 1) << "the window comes to the front";
}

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
