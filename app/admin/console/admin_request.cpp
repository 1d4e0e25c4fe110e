#include "app/admin/console/admin_request.h"

#include "app/core/auth_session.h"

namespace {

bool hasGoodCode(const AdminRequest& request, const Json& reply) {
    const Json& code = valueAt(reply, "code");
    // With neither flag set, the code is not looked at. needsCode wins over mayHaveCode, and the
    // text "1" is not the number 1.
    return code == Json(1) || (!request.needsCode && (!request.mayHaveCode || code.is_null()));
}

bool isAccepted(const AdminRequest& request, int status, const Json& reply) {
    return (status == 200 || status == 201) && valueAt(reply, "success") != Json(false) &&
           hasGoodCode(request, reply);
}

QString reasonOf(const AdminRequest& request, const Json& reply) {
    for (const char* name : request.reasons)
        if (const QString reason = textAt(reply, name); !reason.isEmpty())
            return reason;
    return {};
}

/// What stands in for a reason.
QString outcomeOf(const AdminRequest& request, int status, const Json& reply) {
    // Only a 200 is explained by its code, since its status would tell nothing. Otherwise a status
    // of 500 turns "请求失败 (%1)" into "请求失败 (500)".
    if (status == 200 && !hasGoodCode(request, reply))
        return QStringLiteral("响应码不为1: ") + jsonText(valueAt(reply, "code"));
    return QString(request.statusText).replace(QLatin1String("%1"), QString::number(status));
}

} // namespace

Task<Json> sendAdminRequest(AppContext& context, AdminRequest request) {
    auto& session = context.get<AuthSession>();
    const HttpReply answer = co_await session.sendAuthorized(request.path, request.method, request.body);
    // A body that is not JSON counts as null, which can still be accepted when no code is needed.
    Json reply = answer.json().value_or(Json());
    if (!isAccepted(request, answer.status, reply)) {
        const QString reason = reasonOf(request, reply);
        const QString text = reason.isEmpty() ? outcomeOf(request, answer.status, reply) : reason;
        throw AdminRefusal(request.refusedText + text, answer.status, reason);
    }
    co_return reply;
}

// The result refers to the reply or to a part of it, so the reply must outlive it.
const Json& requiredList(const Json& reply, const char* name) {
    const Json& list = *name ? valueAt(reply, name) : reply;
    if (!list.is_array())
        throw UnreadableReply();
    return list;
}

const Json& requiredObject(const Json& reply) {
    if (!reply.is_object())
        throw UnreadableReply();
    return reply;
}
