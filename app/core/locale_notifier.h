#pragma once

#include "app/core/app_context.h"
#include "platform/preferences/preferences.h"

/// A text for the person in both languages. QML chooses with AppStrings.text().
struct TextPair {
    Q_GADGET
    QML_ANONYMOUS
    Q_PROPERTY(QString chinese MEMBER chinese CONSTANT)
    Q_PROPERTY(QString english MEMBER english CONSTANT)

public:
    QString chinese;
    QString english;

    bool isEmpty() const { return chinese.isEmpty(); }
    bool operator==(const TextPair&) const = default;
};

/// The app's language: Chinese or English. Texts that exist in both stand as a pair and are chosen with
/// text(), in QML with AppStrings.text(), which follows a change at once.
class LocaleNotifier : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    APP_WIDE(LocaleNotifier)
    /// Language and country joined by "_", such as zh_CN.
    Q_PROPERTY(QString locale READ locale NOTIFY changed)
    Q_PROPERTY(bool isChinese READ isChinese NOTIFY changed)

public:
    explicit LocaleNotifier(Preferences& preferences)
        : preferences_(preferences) {}

    /// Takes the stored language, else the system's if it is supported, else Chinese.
    void load(const QString& systemLocale);
    Q_INVOKABLE void setLocale(const QString& locale);

    const QString& locale() const { return locale_; }
    bool isChinese() const { return locale_.startsWith(QLatin1String("zh")); }
    const QString& text(const QString& chinese, const QString& english) const {
        return isChinese() ? chinese : english;
    }
    QString text(const TextPair& pair) const { return isChinese() ? pair.chinese : pair.english; }

signals:
    void changed();

private:
    Preferences& preferences_;
    QString locale_ = QStringLiteral("zh_CN");
};
