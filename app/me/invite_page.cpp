/*
 * Fetches one JSON record about the invitation and keeps it whole in info_. The lists are built
 * from it at each call, so replacing it and emitting changed() brings every property up to date.
 * The download address comes from the app's configuration instead. A request that fails leaves the
 * old record in place, and its message reaches the page through loading_.
 */
#include "app/me/invite_page.h"

#include "app/core/app_config_provider.h"
#include "app/core/auth_session.h"
#include "app/core/notices.h"
#include "app/core/outside_addresses.h"
#include "app/social/social_request.h"
#include "platform/text/text_form.h"

#include <QClipboard>
#include <QGuiApplication>

namespace {

QVariantMap row(const Json& person, const QString& detail) {
    const QString name = textForm(valueAt(person, "username"));
    return {{"name", name.isEmpty() ? QStringLiteral("用户") : name}, {"detail", detail}};
}

} // namespace

void InvitePage::load() {
    loading_.run(fetchPromotionInfo(), [this](Json info) {
        info_ = std::move(info);
        emit changed();
    });
}

Task<Json> InvitePage::fetchPromotionInfo() {
    const HttpReply reply = co_await app<AuthSession>().sendAuthorized("/api/promotion/info");
    // Shows the service's own explanation, or the bare status, such as "500", when the reply has
    // none.
    if (reply.status != 200)
        throw Failure(extractErrorDetail(reply, QString::number(reply.status)));
    co_return recordIn(reply);
}

QString InvitePage::downloadAddress() const {
    // An address in the configuration goes before the built-in one, which serves while the setting
    // is empty.
    const QString address = app<AppConfigProvider>().value("app_download_url").toString();
    return address.isEmpty() ? OutsideAddresses::downloadPage : address;
}

QVariantList InvitePage::invited() const {
    QVariantList rows;
    for (const Json& person : listAt(info_, "invited_users")) {
        const QString time = textAt(person, "register_time", QStringLiteral("未知时间"));
        rows.append(row(person, QStringLiteral("注册于 ") + time));
    }
    return rows;
}

QVariantList InvitePage::leaderboard() const {
    QVariantList rows;
    for (const Json& person : listAt(info_, "leaderboard"))
        rows.append(row(person, QStringLiteral("%1 人").arg(intAt(person, "invite_count"))));
    return rows;
}

void InvitePage::copyText(const QString& text, const QString& said) {
    QGuiApplication::clipboard()->setText(text);
    app<Notices>().showSuccessToast(said);
}
