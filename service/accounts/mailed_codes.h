#pragma once

#include <QDateTime>
#include <QHash>
#include <QString>

/// The six-digit codes that prove an e-mail address. This service sends no mail: it writes each code to
/// its log. Codes live in memory only, for five minutes and five tries.
class MailedCodes {
public:
    /// Replaces an earlier code for the same address and purpose. Refuses after ten within an hour.
    void send(const QString& address, const QString& purpose);
    /// Refuses a wrong, old or worn-out code; a right one is used up.
    void use(const QString& address, const QString& purpose, const QString& code);

    QString lastCodeFor(const QString& address) const { return lastCodes_.value(address.toLower()); }
    void setLifetime(int seconds) { lifetime_ = seconds; }

private:
    struct Code {
        QString text;
        QDateTime expires;
        int triesLeft = 0;
        QList<QDateTime> sent;
    };

    void forgetOld();

    QHash<QString, Code> codes_;
    QHash<QString, QString> lastCodes_;
    int lifetime_ = 300;
};
