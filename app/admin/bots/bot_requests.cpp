#include "app/admin/bots/bot_requests.h"

Task<Json> askRoomBots(AppContext& context, QString path, QString method, ApiBody body) {
    AdminRequest request{.path = QStringLiteral("/api/admin/room-bot") + path,
                         .method = std::move(method),
                         .body = std::move(body),
                         .needsCode = true,
                         .reasons = {"message", "detail", "error"},
                         .statusText = QStringLiteral("服务器响应错误：%1")};
    const Json reply = co_await sendAdminRequest(context, std::move(request));
    co_return valueAt(reply, "data");
}

Task<Json> listRoomBots(AppContext& context, QString path, QString brokenText) {
    Json list = co_await askRoomBots(context, std::move(path));
    if (!list.is_array())
        throw Failure(brokenText);
    co_return list;
}
