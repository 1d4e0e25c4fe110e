/*
 * Checks the updater from comparing version numbers up to the sheet. The plain tests run tables of
 * cases through free functions. The others use a fixture where a test service hands out the
 * manifest and the installers, and where the system's part is played by lambdas that write to the
 * fixture's fields, so no installer is really started. The updater's own waits end when a test
 * advances the client's clock, while downloads and background work take real time and are waited
 * for with waitFor or waitUntil.
 */
#include "app/update/app_update.h"
#include "app/update/installer_file.h"
#include "app/update/update.h"
#include "app/update/update_sheet.h"
#include "platform/text/versions.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QDir>
#include <gtest/gtest.h>

namespace {

// The size includes the start: the default is "MZ" and 99998 times "x", well above the 65536 bytes
// that the cases below show to be enough.
QByteArray installer(const QByteArray& start = "MZ", qsizetype size = 100000) {
    return start + QByteArray(size - start.size(), 'x');
}

// A failed ASSERT_TRUE leaves only this function, so the calling test is marked as failed but goes
// on.
void write(const QString& path, const QByteArray& content) {
    QFile file(path);
    ASSERT_TRUE(file.open(QIODevice::WriteOnly));
    file.write(content);
}

// A file that can't be opened reads as "none", which keeps it apart from an empty one.
QByteArray read(const QString& path) {
    QFile file(path);
    return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray("none");
}

/// A client with a downloads folder of its own, on a system that notes what it is asked to do.
struct UpdateTest : testing::Test {
    // The order of the fields matters: the client needs the service's origin, and the installers
    // need the client and the system.
    TestService service;
    TestClient client{service.origin(), {}};
    QTemporaryDir downloads;
    // Read at the moment of the check, so a test can change the verdict between two launches.
    SignatureCheck signature{true, {}};
    QString opened, shown;
    int quits = 0;
    InstallerSystem system{
        .downloadsFolder = [this] { return downloads.path().toStdString(); },
        .checkSignature = [this](const std::string&) { return signature; },
        .open = [this](const std::string& path) { opened = QString::fromStdString(path); },
        .showInFolder = [this](const std::string& path) { shown = QString::fromStdString(path); },
        .quit = [this] { ++quits; }};
    // The comma puts addUpdate first, because get can only find the installers once they have been
    // added.
    UpdateInstaller& installers = (addUpdate(client.context, system), client.context.get<UpdateInstaller>());
    QString url = service.origin() + "/media/Setup.EXE";

    UpdateTest() { write(service.mediaFolder() + "/Setup.EXE", installer()); }
    /// The installer's path, or why there is none.
    QString download(const QString& address) {
        CancelSource cancel;
        try {
            return waitFor(installers.downloadInstaller(
                "9.0", address, [](double) {}, cancel.token()));
        } catch (const Failure& failure) {
            return failure.message();
        }
    }
    // Hidden files are listed too, so that a leftover of a download can't go unnoticed.
    QStringList files() const { return QDir(downloads.path()).entryList(QDir::Files | QDir::Hidden); }
};

} // namespace

TEST(VersionsTest, AreComparedPartByPart) {
    // Missing parts count as zero, so "1.2" equals "1.2.0", and a suffix such as "-beta" does not
    // count. The number after "+" decides only between equal versions: "4.3+2048" is still older
    // than "4.3.1".
    const struct {
        const char* older;
        const char* newer;
        int result;
    } cases[] = {
        {"4.3.2", "4.3.10", -1},     {"1.9", "v1.10", -1},
        {"1.2", "1.2.0", 0},         {"2.0-beta", "2.0", 0},
        {"4.3.2", "4.3.2+2048", -1}, {"4.3+2048", "4.3.1", -1},
        {"", "0.0.1", -1},           {"99999999999999999999", "1", 0},
    };
    for (const auto& [older, newer, result] : cases) {
        EXPECT_EQ(compareVersions(older, newer), result) << older << " and " << newer;
        // The swapped pair must give the opposite sign, which also covers the case of a newer
        // version on the left.
        EXPECT_EQ(compareVersions(newer, older), -result) << newer << " and " << older;
    }
}

TEST(InstallerFileTest, IsKnownByItsNameAndItsMarks) {
    // The query is dropped and the rest decoded before the name is made: "a%3Ab%2F..%5Cc.dmg"
    // becomes "a:b/..\c.dmg", and each separator in it an underscore. An address whose last part
    // has no installer's ending gets the name with the version, cleaned in the same way.
    const char* names[][3] = {
        {"https://example.com/a/Setup.EXE?x=1", "1.0", "Setup.EXE"},
        {"https://example.com/a%3Ab%2F..%5Cc.dmg", "1.0", "a_b_.._c.dmg"},
        {"https://example.com/latest", "1.0 beta/2", "kivora_windows_x64_setup_1.0_beta_2.exe"},
        {"https://example.com", "1.0", "kivora_windows_x64_setup_1.0.exe"},
    };
    for (const auto& [url, version, name] : names)
        EXPECT_EQ(installerFileName(url, version), name);

    const QTemporaryDir folder;
    // The mark "koly" starts 512 bytes before the end, 4 of its own and 508 after it. One more
    // byte, as in "e.dmg", moves it to 513 and the image is refused.
    const QByteArray image = QByteArray(70000, 'x') + "koly" + QByteArray(508, 'x');
    // 65536 bytes are enough for an ".exe" and 65535 are not. "c.EXE" shows that the ending counts
    // in capitals too, and "f" that a name without a known ending is not held to any marks.
    const struct {
        const char* name;
        QByteArray content;
        bool isValid;
    } files[] = {
        {"a.exe.part", installer("MZ", 65536), true},
        {"b.exe", installer("MZ", 65535), false},
        {"c.EXE", installer("PK"), false},
        {"d.dmg", image, true},
        {"e.dmg", image + "x", false},
        {"f", installer("PK"), true},
    };
    for (const auto& [name, content, isValid] : files) {
        write(folder.filePath(name), content);
        EXPECT_EQ(isValidInstaller(folder.filePath(name)), isValid) << name;
    }
    EXPECT_FALSE(isValidInstaller(folder.filePath("missing.exe")));
}

TEST(UpdateManifestTest, OffersOnlyWhatIsNewer) {
    const struct {
        const char* manifest;
        bool isOffered;
    } cases[] = {
        {R"({"version": "4.3.2", "description": ""})", false},
        {R"({"version": "4.3.2.0", "description": "", "is_force_update": true})", false},
        {R"({"version": "4.3.1", "description": ""})", false},
        {R"({"version": "4.3.2+2047", "description": ""})", false},
        {R"({"version": "4.3.2+2048", "description": ""})", false},
        {R"({"version": "4.3.2+2049", "description": ""})", true},
        {R"({"version": "4.3.10", "description": ""})", true},
        {R"({"version": "4.4", "description": ""})", false},
        {R"({"version": "4.4", "description": "", "is_force_update": 1})", true},
    };
    for (const auto& [text, isOffered] : cases) {
        const UpdateManifest manifest = UpdateManifest::fromJson(*parseJson(QByteArray(text)));
        EXPECT_EQ(isUpdateOffered(manifest, "4.3.2+2048", "4.4"), isOffered) << text;
    }
    // A version alone is not enough for a manifest.
    EXPECT_THROW(UpdateManifest::fromJson(Json{{"version", "5"}}), Failure);
}

TEST_F(UpdateTest, FetchesAnInstallerBesideThePersonsOwnFiles) {
    // This file is not in the record of downloads, so the installer has to make way and gets a
    // number before its ending.
    write(downloads.filePath("Setup.EXE"), "my own");
    const QString path = download(url);
    EXPECT_EQ(path, downloads.filePath("Setup (2).EXE"));
    EXPECT_EQ(read(downloads.filePath("Setup.EXE")), "my own");
    EXPECT_EQ(installers.findDownloadedInstaller("9.0", url), path);
    EXPECT_FALSE(installers.findDownloadedInstaller("9.1", url));

    // 4.3.2 is older than the recorded 9.0, and version and address are still the latest, so the
    // file stays. With 9.0 installed it has served its purpose and goes, together with its record.
    installers.cleanupStaleInstaller("4.3.2", url, "9.0");
    EXPECT_TRUE(QFile::exists(path));
    installers.cleanupStaleInstaller("9.0", url, "9.0");
    EXPECT_EQ(files(), QStringList{"Setup.EXE"});
    EXPECT_FALSE(client.preferences.contains("downloaded_update_path"));
}

TEST_F(UpdateTest, LeavesNothingOfADownloadThatFailed) {
    // Long enough for an installer, but it starts with "<html>", so only the check of the marks
    // can refuse it.
    write(service.mediaFolder() + "/page.exe", installer("<html>"));
    EXPECT_EQ(download(service.origin() + "/media/page.exe"), "下载内容不是有效的安装包");
    EXPECT_EQ(download(service.origin() + "/media/none.exe"), "下载失败，服务器返回 404");
    EXPECT_EQ(download("http://example.com/Setup.exe"), "安装包的下载地址不是安全的 https 地址");
    // The connection ends after 10 of the 100000 bytes, and both numbers turn up in the message.
    service.breakNext({.path = "/media/", .cutAfter = 10});
    EXPECT_EQ(download(url), "下载不完整: 10/100000 字节");
    // Neither a ".part" nor a finished file may remain from the four attempts.
    EXPECT_EQ(files(), QStringList());
    EXPECT_FALSE(client.preferences.contains("downloaded_update_path"));
}

TEST_F(UpdateTest, StartsOnlyAnInstallerWhosePublisherIsTrusted) {
    const QString path = download(url);
    signature = {false, "没有签名"};
    Task<> launch = installers.launchInstallerAndExit(path);
    // Ends the pause before the check of the publisher, which launchInstallerAndExit spends on the
    // client's clock.
    client.clock.advance(1200ms);
    EXPECT_THROW(waitFor(launch), UntrustedInstaller);
    EXPECT_EQ(shown, path);
    EXPECT_EQ(opened, "");

    signature = {true, {}};
    launch = installers.launchInstallerAndExit(path);
    client.clock.advance(1200ms);
    EXPECT_TRUE(waitUntil([&] { return !opened.isEmpty(); }));
    // The second pause starts only after the background work of opening has come back, which may
    // be later than "opened" is set. Advancing the clock on each try makes sure that one advance
    // falls into the pause.
    EXPECT_TRUE(waitUntil([&] {
        client.clock.advance(800ms);
        return quits == 1;
    }));
    EXPECT_EQ(opened, path);
}

TEST_F(UpdateTest, TheSheetOpensOnceForANewerVersionAndInstallsIt) {
    auto& update = client.context.get<AppUpdate>();
    // The version was skipped, yet the sheet must open, because a min_version above the installed
    // version forces the update.
    client.preferences.set("skipped_version", "9.0");
    service.changeManifest({{"version", "9.0"},
                            {"download_url", url},
                            {"description", "[!]新[windows_update]功能"},
                            {"min_version", "5"}});
    waitFor(update.checkForAppUpdate());
    Route* route = client.navigator.top();
    ASSERT_TRUE(route);
    // A second check while the sheet is open must not put another one on top.
    waitFor(update.checkForAppUpdate());
    EXPECT_EQ(client.navigator.rowCount(), 1);
    client.navigator.closeAll();
    EXPECT_TRUE(waitUntil([&] { return client.navigator.top(); })) << "a forced update outlives a session";
    route = client.navigator.top();

    // The marks in square brackets are taken out of the description before it is shown.
    EXPECT_EQ(route->arguments()["notes"], "新功能");
    const auto object =
        client.create("import Kivora.Update\nUpdateSheet { version: '9.0'; isForced: true; downloadUrl: '" +
                      url.toUtf8() + "' }");
    auto& sheet = *qobject_cast<UpdateSheet*>(object.get());
    // The delay keeps the download under way long enough to be cancelled.
    service.breakNext({.path = "/media/", .delayMs = 5000});
    sheet.install();
    EXPECT_EQ(sheet.step(), UpdateSheet::Downloading);
    // Cancelling only after the request has arrived makes sure that it has used up the delay,
    // which would otherwise hit the next download.
    EXPECT_TRUE(waitUntil([&] { return service.requestCount("/media/Setup.EXE") == 1; }));
    sheet.cancel();
    EXPECT_TRUE(waitUntil([&] { return sheet.step() == UpdateSheet::Offered; }));
    service.breakNext({.path = "/media/", .status = 500});
    sheet.install();
    EXPECT_TRUE(waitUntil([&] { return sheet.step() == UpdateSheet::Failed; }));
    // install does nothing unless the sheet is at Offered, so a failed one has to go back there
    // first.
    sheet.retry();
    sheet.install();
    // The sheet stays at Completed, because nobody advances the clock and the launch is still in
    // its first pause.
    EXPECT_TRUE(waitUntil([&] { return sheet.step() == UpdateSheet::Completed; }));
    EXPECT_TRUE(sheet.hasInstaller());
    EXPECT_EQ(sheet.progress(), 1);
}

TEST_F(UpdateTest, OnlyWhoMayWithdrawAForcedUpdateGetsPastIt) {
    const auto isOpen = [&] { return client.navigator.top() != nullptr; };
    service.addUser("li", "li@example.com", "secret1");
    service.changeManifest({{"version", "9.0"}, {"description", "新"}, {"is_force_update", true}});
    waitFor(client.context.get<AppUpdate>().checkForAppUpdate());
    const auto object = client.create("import Kivora.Update\nUpdateSheet { version: '9.0'; isForced: true }");
    auto& sheet = *qobject_cast<UpdateSheet*>(object.get());
    EXPECT_TRUE(sheet.canClose()) << "it may be an administrator who has yet to sign in";
    client.navigator.top()->close(true);

    // The check that follows the login fails, so the sheet can only come back from what the client
    // already knew.
    service.breakNext({.path = "/api/app/latest", .status = 500});
    waitFor(client.session.login("li", "secret1"));
    ASSERT_TRUE(waitUntil(isOpen)) << "also when the service doesn't say whether it still holds";
    EXPECT_FALSE(sheet.canClose());
    waitFor(client.session.logout());
    ASSERT_TRUE(waitUntil(isOpen));
    client.navigator.top()->close(true);

    // Makes the same user an administrator for the next login, by answering for the service once.
    service.breakNext({.path = "/users/me",
                       .status = 200,
                       .body = R"({"id": 1, "username": "li", "email": "", "is_admin": true})"});
    waitFor(client.session.login("li", "secret1"));
    ASSERT_TRUE(waitUntil(isOpen));
    EXPECT_TRUE(sheet.canClose());
    client.navigator.top()->close(true);
    service.changeManifest({{"version", "9.0"}, {"description", "新"}});
    waitFor(client.session.login("li", "secret1"));
    // One request came from the first check and one from each of the three logins.
    EXPECT_TRUE(waitUntil([&] { return service.requestCount("/api/app/latest") == 4; }));
    // The count rises when the request arrives, so the reply needs a moment more before a missing
    // sheet proves anything.
    runFor(50);
    EXPECT_FALSE(isOpen());
}

TEST_F(UpdateTest, AForcedUpdateThatIsWithdrawnLetsPeopleGoOn) {
    auto& update = client.context.get<AppUpdate>();
    service.changeManifest({{"version", "9.0"}, {"description", "新"}, {"is_force_update", true}});
    waitFor(update.checkForAppUpdate());
    const auto object = client.create("import Kivora.Update\nUpdateSheet { version: '9.0'; isForced: true }");
    auto& sheet = *qobject_cast<UpdateSheet*>(object.get());
    bool isDone = false;
    // The sheet emits done before it asks for a new dialog, so this closes the old route and not
    // the one that replaces it.
    QObject::connect(&sheet, &UpdateSheet::done, [&] {
        isDone = true;
        client.navigator.top()->close(true);
    });
    // Takes the total of requests so far, which starts at 1 with the check above. The short run
    // afterwards lets the sheet deal with the reply.
    const auto minutePasses = [&](int asked) {
        client.clock.advance(1min);
        ASSERT_TRUE(waitUntil([&] { return service.requestCount("/api/app/latest") == asked; }));
        runFor(50);
    };
    minutePasses(2);
    // A failed look says nothing about the update, so the sheet has to stay.
    service.breakNext({.path = "/api/app/latest", .status = 500});
    minutePasses(3);
    EXPECT_FALSE(isDone);
    // The version is the same and still forced, but the address is new, so the sheet must be
    // replaced.
    service.changeManifest(
        {{"version", "9.0"}, {"description", "新"}, {"is_force_update", true}, {"download_url", url}});
    minutePasses(4);
    // Sets the flag back as well, so that the last step can't pass on this signal.
    EXPECT_TRUE(std::exchange(isDone, false));
    EXPECT_EQ(client.navigator.top()->arguments()["downloadUrl"], url) << "the one before led nowhere";
    // Another version that forces nobody: the sheet ends and none follows.
    service.changeManifest({{"version", "9.0.1"}, {"description", "新"}});
    minutePasses(5);
    EXPECT_TRUE(isDone);
    EXPECT_FALSE(client.navigator.top());
}
