/*
 * Runs the sticker page and its dialog against a test service with demo data. One test follows a
 * new sticker through rejected input, a refusal by the service and an accepted second try, then
 * checks that a failed load keeps the list.
 */
#include "app/admin/stickers/admin_stickers.h"
#include "app/admin/stickers/gif_sticker_admin_page.h"
#include "app/admin/stickers/gif_sticker_edit_dialog.h"
#include "service/test_service.h"
#include "tests/support/find_in.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

TEST(StickerStore, KeepsWhatWasTypedUntilItIsAccepted) {
    TestService service{{"--demo"}};
    TestClient client{service.origin(), {addAdminStickers}};
    waitFor(client.session.login("demo", "kivora-demo"));
    const auto host = client.create("NavigationHost { width: 900; height: 700; root: Item {} }");
    const auto page = client.create<GifStickerAdminPage>("Kivora.AdminStickers");
    // The demo store has 12 entries; waiting for them makes sure that the first load is over.
    ASSERT_TRUE(waitUntil([&] { return page->filteredItems().size() == 12; }));

    const Task<> editing = page->openEditor({});
    ASSERT_TRUE(waitUntil([&] { return findIn<GifStickerEditDialog>(host.get()); }));
    auto* editor = findIn<GifStickerEditDialog>(host.get());
    // The name is still empty in all three rounds, so even the valid address, padded with spaces,
    // is not sent.
    const std::pair<const char*, const char*> urls[] = {
        {" ", "请输入 GIF 图片 URL"}, {"cat.gif", "请输入有效的 URL"}, {" https://a.example/cat.gif ", ""}};
    for (const auto& [url, problem] : urls) {
        editor->url()->setText(url);
        waitFor(editor->save());
        EXPECT_EQ(editor->url()->problem().chinese, problem);
    }
    EXPECT_EQ(editor->name()->problem().chinese, "请输入表情名称");

    editor->name()->setText("小猫挥手");
    // The failure hits one request: the first save gets the 409, and the second, with nothing
    // typed again, goes through.
    service.breakNext({.path = "/admin/stickers", .status = 409, .body = R"({"detail": "重名"})"});
    waitFor(editor->save());
    EXPECT_EQ(client.notices.text(), "添加失败: 重名");
    EXPECT_FALSE(editing.isDone());
    waitFor(editor->save());
    waitFor(editing);
    page->setProperty("filter", "挥手");
    // The dialog's task ends before the reload does, so the new entry has to be waited for.
    EXPECT_TRUE(waitUntil([&] { return page->filteredItems().size() == 1; }));

    service.breakNext({.path = "/admin/stickers", .status = 500});
    waitFor(page->loadItems());
    EXPECT_EQ(client.notices.text(), "加载失败: 500");
    // The filter is still set, so the 1 is the new sticker, kept from the load before.
    EXPECT_EQ(page->filteredItems().size(), 1) << "what was there stays";
}
