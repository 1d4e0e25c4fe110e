/*
 * Reads the publisher's details from the preferences, with a built-in value for each that is not
 * set, and opens pages of the web site in the browser. A Publisher is a snapshot:
 * openPublisherPage builds a fresh one, so a changed "web_site" holds from the next page on.
 */
#include "app/settings/pages/publisher.h"

#include "app/core/browser.h"
#include "app/core/locale_notifier.h"
#include "app/core/notices.h"
#include "app/core/outside_addresses.h"
#include "platform/preferences/preferences.h"

Publisher::Publisher(const AppContext& context) {
    const auto& preferences = context.get<Preferences>();
    webSite = preferences.text("web_site").value_or(OutsideAddresses::webSite);
    contactEmail = preferences.text("contact_email").value_or(OutsideAddresses::contactEmail);
    rightsNotice = preferences.text("rights_notice").value_or(QStringLiteral("© Kivora · 保留所有权利"));
}

Task<> openPublisherPage(AppContext& context, QString path) {
    const auto& language = context.get<LocaleNotifier>();
    auto& notices = context.get<Notices>();
    // The path is appended as it stands, so a site without a closing slash needs one at the path's
    // start.
    const QString address = Publisher(context).webSite + path;
    if (!canOpenInBrowser(address)) {
        notices.showSnackBar(
            language.text({QStringLiteral("无法打开网页，请检查网络连接"),
                           QStringLiteral("Unable to open webpage, please check network connection")}));
        co_return;
    }
    const Task<> opening = openInBrowser(address);
    try {
        // A Failure from the browser is thrown here, where the catch can turn it into a message.
        co_await opening;
    } catch (const Failure& failure) {
        notices.showSnackBar(
            language.text({QStringLiteral("打开网页失败"), QStringLiteral("Failed to open webpage")}) +
            QStringLiteral(": ") + failure.message());
    }
}
