#include "platform/preferences/preferences.h"
#include "platform/secrets/secrets.h"
#include "tests/support/wait_for.h"

#include <QFile>
#include <QTemporaryDir>
#include <gtest/gtest.h>

namespace {

struct SecretsTest : testing::Test {
    QTemporaryDir folder;
    QString file = folder.filePath("preferences.json");

    /// Runs with one profile, then gives what the disk holds of it.
    QByteArray run(Secrets::KeySource source, std::function<void(Preferences&, Secrets&)> work) {
        {
            Preferences preferences(file);
            Secrets secrets(preferences, std::move(source));
            waitFor(secrets.ready());
            work(preferences, secrets);
        }
        QFile stored(file);
        return stored.open(QIODevice::ReadOnly) ? stored.readAll() : QByteArray();
    }
    static Secrets::KeySource key(char letter) {
        return [letter] { return QByteArray(32, letter); };
    }
};

} // namespace

TEST_F(SecretsTest, KeepsThemEncryptedUnderTheirKeys) {
    const QByteArray disk = run(key('a'), [](Preferences& preferences, Secrets& secrets) {
        preferences.set("refresh_token", QString("left in the clear"));
        EXPECT_EQ(secrets.text("refresh_token"), "left in the clear");
        secrets.set("token", "访问令牌");
        EXPECT_EQ(secrets.text("token"), "访问令牌");
    });
    EXPECT_TRUE(disk.contains("\"token\""));
    EXPECT_FALSE(disk.contains("访问令牌"));
    EXPECT_FALSE(disk.contains("left in the clear"));

    run(key('a'), [](Preferences& preferences, Secrets& secrets) {
        EXPECT_EQ(secrets.text("token"), "访问令牌");
        EXPECT_EQ(secrets.text("refresh_token"), "left in the clear");
        preferences.set("other", preferences.value("token"));
        EXPECT_FALSE(secrets.text("other")) << "opened under another name";
    });
    run(key('b'), [](Preferences&, Secrets& secrets) {
        EXPECT_FALSE(secrets.text("token"));
        secrets.remove("token");
    });
    EXPECT_FALSE(run(key('a'), [](Preferences&, Secrets&) {}).contains("\"token\""));
}

TEST_F(SecretsTest, LastForTheRunWithoutASecretStore) {
    const auto noStore = []() -> std::optional<QByteArray> { return std::nullopt; };
    const QByteArray disk = run(noStore, [](Preferences& preferences, Secrets& secrets) {
        preferences.set("token", QString("old"));
        EXPECT_EQ(secrets.text("token"), "old");
        secrets.set("cookie", "new");
        EXPECT_EQ(secrets.text("cookie"), "new");
    });
    EXPECT_FALSE(disk.contains("old"));
    EXPECT_FALSE(disk.contains("new"));
}
