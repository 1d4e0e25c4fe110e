#include "app/sources/quark/pieces/quark_folder_facts.h"
#include "app/sources/quark/quark.h"
#include "app/sources/quark/quark_drive_client.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

TEST(QuarkFolderFactsTest, SayWhatTheVideosInsideComeTo) {
    TestService service;
    TestClient client{service.origin(), {addQuark}};
    auto& drive = client.context.get<QuarkDriveClient>();
    waitFor(client.context.get<AppConfigProvider>().fetchFromServer());
    waitFor(drive.signInWithCookie("__pus=demo-1"));
    const auto facts = client.create<QuarkFolderFacts>("Kivora.QuarkPieces");
    EXPECT_EQ(facts->status(), "正在读取…");
    const auto show = [&](const char* name) {
        const QuarkEntry folder(waitFor(drive.search(name, 1)).items.front());
        facts->setProperty("folder", QVariant::fromValue(folder));
        EXPECT_TRUE(waitUntil([&] { return facts->status() != "正在读取…"; }));
    };

    service.breakNext({.path = "/quark/1/clouddrive/file/sort", .status = 502});
    show("雪国特快 全12集");
    EXPECT_EQ(facts->status(), "加载失败，点开查看");
    show("雪国特快 全12集");
    EXPECT_EQ(facts->status(), "12 集 · 9 小时 · 13.2 GB");
    EXPECT_EQ(facts->lastWatched(), "看到 S01E03");
    EXPECT_EQ(facts->badge(), "12 集");
    show("湖上的夜晚 (2023)");
    EXPECT_EQ(facts->badge(), "4K");
    EXPECT_EQ(facts->tags(), "2023 · HDR · 杜比视界 · 45.2 GB");
}
