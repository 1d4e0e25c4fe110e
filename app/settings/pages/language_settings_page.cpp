/*
 * Lists the languages on offer and switches between them, waiting for the preferences to be saved
 * before it tells the person.
 */
#include "app/settings/pages/language_settings_page.h"

#include "app/core/locale_notifier.h"
#include "app/core/notices.h"

namespace {

const QList<Language> spoken{
    {QStringLiteral("zh_CN"), QStringLiteral("中文"), QStringLiteral("简体中文"), QStringLiteral("🇨🇳")},
    {QStringLiteral("en_US"), QStringLiteral("English"), QStringLiteral("English (US)"),
     QStringLiteral("🇺🇸")},
};

} // namespace

QVariantList LanguageSettingsPage::languages() {
    QVariantList all;
    for (const Language& language : spoken)
        all.append(QVariant::fromValue(language));
    return all;
}

QString LanguageSettingsPage::displayNameOf(const QString& locale) {
    for (const Language& language : spoken)
        if (language.locale == locale)
            return language.displayName;
    // An unknown locale gets the first entry: "fr_FR" is shown as 中文.
    return spoken.first().displayName;
}

// The locale is taken by value because the coroutine may outlive the string that choose() was
// given.
Task<> LanguageSettingsPage::switchTo(QString locale) {
    auto& language = app<LocaleNotifier>();
    if (locale == language.locale())
        co_return;
    // Set before text() is called below, so that the notice comes in the new language.
    language.setLocale(locale);
    co_await app<Preferences>().saved();
    app<Notices>().showSnackBar(
        language.text(QStringLiteral("语言已切换为中文"), QStringLiteral("Language switched to English")),
        2000);
}
