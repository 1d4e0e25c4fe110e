/*
 * Posts a request to bind, or to come back together when restoring, and emits sent() once tell()
 * has brought an answer; a failure or a second press emits nothing.
 */
#include "app/social/couple/couple_request_dialog.h"

#include "app/core/notices.h"

Task<> CoupleRequestDialog::sendRequest(QString email, QString message) {
    Change change{.method = "POST",
                  .path = "/api/social/couple/restore/request",
                  .body = {{"message", message.trimmed()}},
                  .done = QStringLiteral("恢复申请已发送！"),
                  .problem = QStringLiteral("发送失败")};
    // Restoring ignores the address, so it may be empty then.
    if (!isRestoring_) {
        if (email.trimmed().isEmpty())
            co_return app<Notices>().showSnackBar(QStringLiteral("请输入对方邮箱"));
        change.path = "/api/social/couple/request";
        change.body["target_email"] = email.trimmed();
        change.done = QStringLiteral("绑定申请已发送！");
    }
    const Task<std::optional<Json>> telling = tell(std::move(change));
    if ((co_await telling).has_value())
        emit sent();
}
