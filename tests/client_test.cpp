/*
 * Runs the client against a local demo service with a temporary profile, in two ways. Two tests
 * build Startup inside the test process, to reach its navigator and the warnings of its QML
 * engine. The other two start the real program and follow it through its merged output, where the
 * line with the first frame's time tells that it is up. The fixture sets the environment first,
 * because both ways read their service and folders from it.
 */
#include "app/core/auth_session.h"
#include "app/core/navigator.h"
#include "app/room/making/source_room.h"
#include "app/startup/startup.h"
#include "platform/files/files.h"
#include "service/test_service.h"
#include "tests/shots/shots.h"
#include "tests/support/signed_in_profile.h"
#include "tests/support/wait_for.h"

#include <QDir>
#include <QDirIterator>
#include <QFile>
#include <QProcess>
#include <QQuickWindow>
#include <QRegularExpression>
#include <QTemporaryDir>
#include <gtest/gtest.h>

/// The whole client against the local service.

namespace {

struct ClientTest : testing::Test {
    TestService service{{"--demo"}};
    QTemporaryDir profile;

    // Child processes inherit these variables, so they have to stand before a test creates a
    // Startup or starts the program.
    void SetUp() override {
        qputenv("KIVORA_API_ORIGIN", service.origin().toUtf8());
        qputenv("KIVORA_DATA_DIR", profile.path().toUtf8());
        // A client takes the links of whoever it runs for.
        qputenv("XDG_DATA_HOME", profile.filePath("data").toUtf8());
        qputenv("XDG_CONFIG_HOME", profile.filePath("config").toUtf8());
        // Without a screen nobody clicks, and the system would not look for who takes links. One that is
        // somebody else's could go away, and would end the test with it.
        if (qEnvironmentVariableIsEmpty("DISPLAY"))
            qputenv("DISPLAY", ":59999");
    }
};

} // namespace

TEST_F(ClientTest, OpensEveryScreenWithoutAComplaint) {
    // Has to be written before Startup is made, for the session is expected to come out of this
    // profile.
    writeSignedInProfile(service.origin(), profile.path());
    Startup client({});
    QStringList complaints;
    // Gathers warnings instead of failing at once, so that one run reports the complaints of all
    // screens together.
    QObject::connect(qmlEngine(client.window()), &QQmlEngine::warnings, [&](const QList<QQmlError>& errors) {
        for (const QQmlError& error : errors)
            complaints.append(error.toString());
    });
    auto& session = client.context().get<AuthSession>();
    ASSERT_TRUE(waitUntil([&] { return session.isInitialised(); }));
    EXPECT_EQ(session.username(), "demo");
    auto& navigator = client.context().get<Navigator>();
    // Shots without a page name have nothing to open here. Each screen gets 100 ms for its
    // warnings to arrive, and closeAll() keeps it from lying under the next one.
    for (const Shot& screen : shots()) {
        if (screen.page.isEmpty())
            continue;
        ASSERT_TRUE(navigator.knows(screen.page)) << screen.page.toStdString();
        navigator.show(screen.page, screen.arguments);
        runFor(100);
        EXPECT_EQ(navigator.top()->name(), screen.page) << "something came over it";
        navigator.closeAll();
    }
    // Its form is made by whoever asks for a room.
    SourceRoom series{.name = "雪国特快"};
    series.episodes.names = QStringList{"第1集", "第2集"};
    createSourceRoom(client.context(), series);
    runFor(100);
    EXPECT_EQ(navigator.top()->name(), "DetailCreateRoomDialog");
    navigator.closeAll();
    EXPECT_EQ(complaints.join("\n").toStdString(), "");
}

TEST_F(ClientTest, KnowsEveryPageThatIsOpenedByName) {
    Startup client({});
    const auto& navigator = client.context().get<Navigator>();
    // A set, since the same page may be named in many files and needs only one check.
    QSet<QString> opened;
    // Also those that stand in tables and properties: all that is written like a page's name is one, but for
    // the views that a feature adds under another name.
    static const QRegularExpression name(
        R"re(add\("\w+", "\w+"\)|"([A-Z][A-Za-z]+(?:Page|Dialog|Sheet|Panel|Picker)|/[a-z_]+_home)")re");
    QDirIterator files(KIVORA_SOURCE "/app", {"*.cpp", "*.h", "*.qml"}, QDir::Files,
                       QDirIterator::Subdirectories);
    while (files.hasNext()) {
        QFile file(files.next());
        ASSERT_TRUE(file.open(QIODevice::ReadOnly));
        // A match of add("...", "...") captures nothing, so both of its names are passed over;
        // elsewhere "DetailCreateRoomDialog" is captured without its quotes.
        if (!file.fileName().contains("/tests/") && !file.fileName().contains("/gallery/"))
            for (const auto& match : name.globalMatch(QString::fromUtf8(file.readAll())))
                if (match.hasCaptured(1))
                    opened.insert(match.captured(1));
    }
    for (const QString& page : opened)
        EXPECT_TRUE(navigator.knows(page)) << page.toStdString();
}

TEST_F(ClientTest, StartsWithWhateverIsLeftOfItsFiles) {
    // QFile creates no folders, so opening the log below would fail without this one.
    QDir(profile.path()).mkpath("logs");
    for (const char* name : {"preferences.json", "logs/kivora_crash_logs.log"}) {
        QFile file(profile.filePath(name));
        ASSERT_TRUE(file.open(QIODevice::WriteOnly));
        // Both files get the same JSON, broken off inside a string, as if writing had been cut
        // short.
        file.write("{\n\"app_language\": \"en_US\",\n\"theme_mode\": \"dark\",\n\"home_settings\": "
                   "\"{\\\"sh\",\n\"tok");
    }
    QProcess client;
    client.setProcessChannelMode(QProcess::MergedChannels);
    client.start(KIVORA_PROGRAM, {});
    QByteArray output;
    // Ends with the awaited line, or when the client exits or stays silent for 30 seconds; the
    // check below tells these apart.
    while (!output.contains("首帧用时") && client.waitForReadyRead(30000))
        output += client.readAll();
    EXPECT_TRUE(output.contains("首帧用时")) << output.toStdString();
    client.kill();
    client.waitForFinished();
}

TEST_F(ClientTest, AClickedLinkReachesTheClientThatRuns) {
    QProcess client;
    QByteArray output;
    // The output is kept between calls, so a line that arrived together with an earlier one is
    // still found.
    const auto says = [&](const char* line) {
        while (!output.contains(line) && client.waitForReadyRead(30000))
            output += client.readAll();
        return output.contains(line);
    };
    client.setProcessChannelMode(QProcess::MergedChannels);
    client.start(KIVORA_PROGRAM, {});
    ASSERT_TRUE(says("首帧用时")) << output.toStdString();
    // Done in the background so that this thread can go on reading the client's output while the
    // link is opened.
    const Task<> click = inBackground([] { openWithSystem("kivora://room/123456"); });
    EXPECT_TRUE(says("Deep link received: kivora://room/123456")) << output.toStdString();
    waitFor(click);
    // Asks the client to quit, unlike kill(). If the signal itself ended the process, the status
    // would be CrashExit.
    client.terminate();
    client.waitForFinished();
    EXPECT_EQ(client.exitStatus(), QProcess::NormalExit) << "what it holds in memory is lost";
}
