/*
 * Runs the version pages and forms against a demo service with a signed-in administrator. Forms
 * are created directly and filled by hand, while dialogs that a page opens are closed through the
 * navigator. Faults set with breakNext hit the next matching request, so the same step can fail
 * first and then succeed.
 */
#include "app/admin/releases/admin_app_versions_page.h"
#include "app/admin/releases/admin_releases.h"
#include "app/admin/releases/app_version_form.h"
#include "app/core/notices.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

// Empty texts still take their place in the joined line: "3  tv 未知 " has two blanks where the
// version is missing and one at the end for the null minimum.
TEST(AppVersion, ReadsWhatTheServiceSends) {
    const struct {
        const char* record;
        const char* text;
        bool isForced;
    } cases[] = {
        {R"({"id": 3, "version": "1.0", "system": "ios", "release_date": "2026-03-01", "is_force_update": 1,
             "min_version": 2})",
         "3 1.0 iOS 2026-03-01 2", true},
        {R"({"id": 3, "system": "tv", "is_force_update": true, "min_version": null})", "3  tv 未知 ", true},
        {R"({"id": 3, "is_force_update": 0, "min_version": ""})", "3  Android 未知 ", false},
    };
    for (const auto& one : cases) {
        const AppVersion read = readAppVersion(*parseJson(QByteArray(one.record)));
        const QStringList texts{read.id, read.version, read.shownSystem().label, read.releaseDate,
                                read.minVersion};
        EXPECT_EQ(texts.join(' '), one.text);
        EXPECT_EQ(read.isForceUpdate, one.isForced) << one.record;
    }
}

class AdminReleasesTest : public testing::Test {
protected:
    AdminReleasesTest() { waitFor(client.session.login("demo", "kivora-demo")); }

    void load(AdminAppVersionsPage& page) {
        page.versions()->refresh();
        EXPECT_TRUE(waitUntil([&] { return !page.versions()->isLoading(); }));
    }
    QJsonObject latest() { return service.get("/api/app/latest?system=ios").json(); }
    // Dismisses the notice after reading it, so that the next call can't return an old one.
    QString said() {
        const QString text = client.notices.text();
        client.notices.dismiss();
        return text;
    }

    // The service is declared before the client, which needs its origin; both exist when the
    // constructor signs in.
    TestService service{{"--demo"}};
    TestClient client{service.origin(), {addAdminReleases}};
};

TEST_F(AdminReleasesTest, WhatIsPublishedIsOfferedToItsSystem) {
    const auto form = client.create<AppVersionPublishDialog>("Kivora.AdminReleases");
    bool isSaved = false;
    QObject::connect(form.get(), &AppVersionForm::saved, [&] { isSaved = true; });
    // Tries to publish and joins the problems in the order version, link, description, minimum. An
    // empty place means that the field is accepted.
    const auto problems = [&] {
        waitFor(form->publish());
        QStringList texts;
        for (const FormField* field :
             {form->version(), form->downloadUrl(), form->description(), form->minVersion()})
            texts.append(field->problem().chinese);
        return texts.join('|');
    };
    EXPECT_EQ(problems(), "请输入版本号|请输入下载链接|请输入更新说明|");
    form->version()->setText(" 9.1 ");
    form->description()->setText("新");
    form->downloadUrl()->setText("setup");
    form->minVersion()->setText("2");
    EXPECT_EQ(problems(), "|请输入有效的URL||请输入有效的版本号格式，如 1.0.0");
    form->downloadUrl()->setText("https://example.com/a.ipa");
    form->minVersion()->setText("");
    form->setProperty("system", "ios");
    // The status is 200 but the body reports no success, which has to count as a failure: the
    // message is shown and saved isn't emitted.
    service.breakNext(
        {.path = "/api/app/versions", .status = 200, .body = R"({"success": false, "message": "忙"})"});
    EXPECT_EQ(problems(), "|||");
    EXPECT_EQ(said(), "错误: 发布失败: 忙");
    EXPECT_FALSE(isSaved);
    waitFor(form->publish());
    EXPECT_TRUE(isSaved);
    // The blanks come back because the form sends the version as it was written.
    EXPECT_EQ(latest()["version"].toString(), " 9.1 ");
    EXPECT_TRUE(latest()["min_version"].isNull());
    // 4.10 and 4.9 are both published later than 9.1 but are lower, so neither may take its place.
    form->version()->setText("4.10");
    waitFor(form->publish());
    form->version()->setText("4.9");
    waitFor(form->publish());
    EXPECT_EQ(latest()["version"].toString(), " 9.1 ") << "the highest, not the last";
    EXPECT_NE(service.get("/api/app/latest?system=windows").json()["version"].toString(), " 9.1 ");
}

// The service stores the version but its reply is lost, so the form can't tell whether publishing
// worked.
TEST_F(AdminReleasesTest, TheListLoadsAnewWhenNobodyKnowsWhatBecameOfAVersion) {
    const auto page = client.create<AdminAppVersionsPage>("Kivora.AdminReleases");
    load(*page);
    const int all = page->versions()->count();
    // The task stays open with the dialog and has to be kept until back() has closed it.
    const Task<> editing = page->openPublishDialog();
    const auto form = client.create<AppVersionPublishDialog>("Kivora.AdminReleases");
    form->version()->setText("9.2");
    form->description()->setText("新");
    form->downloadUrl()->setText("https://example.com/a.ipa");
    service.breakNext({.path = "/api/app/versions", .method = "POST", .loseReply = true});
    waitFor(form->publish());
    client.navigator.back();
    waitFor(editing);
    // One version more shows that the page has loaded again, although the dialog was left without
    // a success.
    EXPECT_TRUE(waitUntil([&] { return page->versions()->count() == all + 1; }));
}

TEST_F(AdminReleasesTest, AVersionIsChangedAndDeleted) {
    const auto page = client.create<AdminAppVersionsPage>("Kivora.AdminReleases");
    load(*page);
    const int all = page->versions()->count();
    page->setPlatformFilter("ios");
    EXPECT_EQ(page->versions()->count(), 1);
    // The counts cover all systems, even while the filter leaves one version in the list.
    EXPECT_EQ(page->counts()["all"].toInt(), all);
    const auto published = page->versions()->index(0).data(Qt::UserRole).value<AppVersion>();

    const auto form = client.create<AppVersionEditDialog>("Kivora.AdminReleases");
    EXPECT_EQ(form->systems().size(), 4);
    AppVersion elsewhere = published;
    // An unknown system is added to the four known ones, but only while the form holds a version
    // that came with it.
    elsewhere.system = "tv";
    form->setPublished(elsewhere);
    EXPECT_EQ(form->systems().size(), 5);
    // Puts the real system back before saving, or the version would move to "tv" and latest()
    // would not find it.
    form->setPublished(published);
    form->setProperty("isForceUpdate", true);
    waitFor(form->save());
    EXPECT_TRUE(latest()["is_force_update"].toBool());

    service.breakNext(
        {.path = "/api/app/versions/", .status = 403, .body = R"({"detail": "需要管理员权限"})"});
    // The fault is used up by the first round, so the same deletion is refused once and then
    // succeeds. Closing the top dialog with true confirms the question each time.
    for (const bool isRefused : {true, false}) {
        Task<bool> deleting = page->deleteVersion(published.id);
        client.navigator.top()->close(true);
        EXPECT_EQ(waitFor(deleting), !isRefused);
        EXPECT_EQ(said(), isRefused ? "错误: 删除失败: 需要管理员权限" : "版本删除成功");
    }
    EXPECT_TRUE(waitUntil([&] { return page->versions()->count() == 0; }));
    // The list is empty only because the ios filter is still set; versions of other systems
    // remain.
    EXPECT_TRUE(page->hasVersions());
}
