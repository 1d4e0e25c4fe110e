/*
 * Asks whether to restore the default loading animation and text, has LoadingAnimationProvider do
 * it, and confirms with a short notice in the current language.
 */
#include "app/settings/pages/loading_animation_settings_page.h"

#include "app/core/locale_notifier.h"
#include "app/core/notices.h"
#include "app/settings/loading_animation_provider.h"

Task<> LoadingAnimationSettingsPage::restoreDefaults() {
    const auto& language = app<LocaleNotifier>();
    auto& notices = app<Notices>();
    Notices::Question question{
        .title = language.text(QStringLiteral("恢复默认"), QStringLiteral("Restore defaults")),
        .message = language.text(QStringLiteral("确定要恢复默认设置吗？"),
                                 QStringLiteral("Restore the default animation and text?"))};
    // A refusal ends here, with the stored settings untouched.
    if (!co_await notices.confirm(std::move(question)))
        co_return;
    app<LoadingAnimationProvider>().restoreDefaults();
    notices.showSnackBar(language.text(QStringLiteral("已恢复默认设置"), QStringLiteral("Defaults restored")),
                         800);
}
