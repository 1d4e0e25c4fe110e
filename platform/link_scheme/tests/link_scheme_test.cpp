#include "platform/link_scheme/link_scheme.h"
#include "tests/support/wait_for.h"

#include <QFile>
#include <QProcess>
#include <QTemporaryDir>
#include <gtest/gtest.h>

TEST(LinkScheme, BringsAClickedLinkToTheProgram) {
    QTemporaryDir home;
    qputenv("XDG_DATA_HOME", home.filePath("data").toUtf8());
    qputenv("XDG_CONFIG_HOME", home.filePath("config").toUtf8());
    const std::string script = R"(printf '%s|' "$@" > "$0.part" && mv "$0.part" "$0")";
    const QString received = home.filePath("50% \"of\" $HOME\\");
    for (const char* word : {"old", "a 'b' \"c\" $d `e` \\ %f"}) {
        QFile::remove(received);
        registerLinkScheme("kivora-test", {"/bin/sh", "-c", script, received.toStdString(), word}, {});
        EXPECT_EQ(QProcess::execute("gio", {"open", "kivora-test://room/123456?a=1&b"}), 0);
        EXPECT_TRUE(waitUntil([&] { return QFile::exists(received); }));
        QFile file(received);
        ASSERT_TRUE(file.open(QFile::ReadOnly));
        EXPECT_EQ(file.readAll(), QByteArray(word) + "|kivora-test://room/123456?a=1&b|");
    }
}
