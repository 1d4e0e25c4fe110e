/*
 * Sends requests about people and checks what comes back. The readers build on recordIn, so an
 * unusable body fails with the same words as a lost connection.
 */
#include "app/social/social_request.h"

#include "platform/http/http_errors.h"

namespace {

Failure unreachable() { return Failure(QStringLiteral("网络错误，请检查网络连接")); }

} // namespace

Task<HttpReply> askAboutPeople(AuthSession& session, QString path, ApiClient::Timeout timeout) {
    try {
        // Awaited inside the try block, since a failure surfaces at the await; kinds not caught
        // here pass through unchanged.
        co_return co_await session.sendAuthorized(path, "GET", {}, timeout);
    } catch (const HttpTimeoutError&) {
        throw unreachable();
    } catch (const HttpConnectionError&) {
        throw unreachable();
    } catch (const HttpHandshakeError&) {
        throw unreachable();
    }
}

Json recordIn(const HttpReply& reply) {
    std::optional<Json> record = reply.json();
    if (!record || !record->is_object())
        throw unreachable();
    return std::move(*record);
}

Json profileIn(const HttpReply& reply) {
    Json profile = recordIn(reply);
    if (valueAt(profile, "username").is_null())
        throw Failure(QStringLiteral("用户资料不完整"));
    return profile;
}

Json listIn(const HttpReply& reply, const char* key) {
    const Json record = recordIn(reply);
    // Checked first, so that a missing list is not taken for an empty one.
    if (!valueAt(record, key).is_array())
        throw unreachable();
    return listAt(record, key);
}
