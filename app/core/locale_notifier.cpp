#include "app/core/locale_notifier.h"

namespace {

const QString languageKey = QStringLiteral("app_language");
const QStringList supportedLocales{QStringLiteral("zh_CN"), QStringLiteral("en_US")};

} // namespace

void LocaleNotifier::load(const QString& systemLocale) {
    const auto stored = preferences_.text(languageKey);
    const QString language = systemLocale.section('_', 0, 0).section('-', 0, 0).toLower();
    locale_ = supportedLocales.first();
    for (const QString& supported : supportedLocales)
        if (stored ? supported == *stored : supported.startsWith(language + '_'))
            locale_ = supported;
    emit changed();
}

void LocaleNotifier::setLocale(const QString& locale) {
    if (locale == locale_)
        return;
    locale_ = locale;
    emit changed();
    preferences_.set(languageKey, locale);
}
