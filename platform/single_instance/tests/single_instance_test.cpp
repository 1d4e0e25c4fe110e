#include "platform/single_instance/single_instance.h"
#include "tests/support/wait_for.h"

#include <QTemporaryDir>
#include <gtest/gtest.h>

TEST(SingleInstance, HandsLinksToTheOneThatRuns) {
    QTemporaryDir profile, otherProfile;
    SingleInstance running(profile.path());
    EXPECT_FALSE(running.handOver({}));
    running.listen();
    QStringList received;
    QObject::connect(&running, &SingleInstance::started, [&](const QStringList& arguments) { received = arguments; });

    const Task<bool> taken = inBackground([folder = profile.path()] {
        return SingleInstance(folder).handOver({"kivora://room/123456", "a b"});
    });
    EXPECT_TRUE(waitFor(taken));
    EXPECT_EQ(received, (QStringList{"kivora://room/123456", "a b"}));
    EXPECT_FALSE(SingleInstance(otherProfile.path()).handOver({}));
}
