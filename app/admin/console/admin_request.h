#pragma once

#include "app/core/api_client.h"
#include "app/core/app_context.h"

/// What an administration page asks of the service.
struct AdminRequest {
    QString path;
    QString method = QStringLiteral("GET");
    ApiBody body = {};
    /// Stands before the reason of a refusal: "获取配置失败: ".
    QString refusedText = {};
    /// The reply counts only with the number 1 as its "code".
    bool needsCode = false;
    /// The same, but there may be none.
    bool mayHaveCode = false;
    /// Where the service tells why it refused, the best first.
    std::vector<const char*> reasons = {"detail", "message", "error"};
    /// What stands in for a reason: "请求失败 (%1)", with or without the status.
    QString statusText = QStringLiteral("%1");
    /// Sent twice, it leaves two of them.
    bool makesAnother = false;
};

/// The service has answered, and does not accept it. For pages that need more than its text.
class AdminRefusal : public Failure {
public:
    AdminRefusal(QString message, int status, QString reason)
        : Failure(std::move(message))
        , status_(status)
        , reason_(std::move(reason)) {}

    int status() const { return status_; }
    /// In the service's own words; empty when it gave none.
    const QString& reason() const { return reason_; }

private:
    int status_;
    QString reason_;
};

/// Sends it as the signed-in user and gives the JSON of the reply, null when it has none. Whatever the
/// service does not accept is an AdminRefusal with its reason, else with the status; also a 200 that says
/// "success": false.
///
///     const AdminRequest request{.path = "/api/announcements", .method = "POST", .body = announcement};
///     co_await sendAdminRequest(context(), request);
///
/// Its text goes to the person, after the words for what failed. Nothing of a reply is ever logged.
Task<Json> sendAdminRequest(AppContext& context, AdminRequest request);

/// The reply is not what it has to be.
class UnreadableReply : public Failure {
public:
    UnreadableReply()
        : Failure(QStringLiteral("服务器返回的数据无法读取")) {}
};

/// The list that a reply must have under that name, or must be when the name is empty. It is an
/// UnreadableReply when it has none, so that a broken answer never looks like an empty list.
const Json& requiredList(const Json& reply, const char* name = "");

/// The same for a reply that must be an object.
const Json& requiredObject(const Json& reply);
