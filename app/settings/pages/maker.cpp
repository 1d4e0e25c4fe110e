/*
 * Supplies the maker's contact details and opens pages of the maker's web site. Each detail comes
 * from the preferences, or from a built-in default when none is stored. openMakerPage() builds the
 * address, checks it and opens it in the background, and reports failures in a snack bar.
 */
#include "app/settings/pages/maker.h"

#include "app/core/notices.h"
#include "app/core/outside_addresses.h"
#include "app/settings/locale_notifier.h"
#include "app/ui/text/link_actions.h"
#include "platform/files/files.h"
#include "platform/preferences/preferences.h"

Maker::Maker(const AppContext& context) {
    const auto& preferences = context.get<Preferences>();
    webSite = preferences.text("web_site").value_or(OutsideAddresses::webSite);
    contactEmail = preferences.text("contact_email").value_or(OutsideAddresses::contactEmail);
    rightsNotice = preferences.text("rights_notice").value_or(QStringLiteral("© Kivora · 保留所有权利"));
}

Task<> openMakerPage(AppContext& context, QString path) {
    const auto& language = context.get<LocaleNotifier>();
    auto& notices = context.get<Notices>();
    // The two are joined as they are, so path must bring any slash that it needs.
    const QString address = Maker(context).webSite + path;
    if (!LinkActions::canOpenExternalUrl(address)) {
        notices.showSnackBar(
            language.text(QStringLiteral("无法打开网页，请检查网络连接"),
                          QStringLiteral("Unable to open webpage, please check network connection")));
        co_return;
    }
    // The lambda owns its copy of the address, as a std::string, and shares no QString with this
    // coroutine.
    const Task<> opening = inBackground([text = address.toStdString()] { openWithSystem(text); });
    try {
        co_await opening;
    } catch (const std::runtime_error& error) {
        notices.showSnackBar(
            language.text(QStringLiteral("打开网页失败"), QStringLiteral("Failed to open webpage")) +
            QStringLiteral(": ") + QString::fromUtf8(error.what()));
    }
}
