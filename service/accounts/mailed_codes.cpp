/*
 * Issues and checks one-time codes, held in a hash with one entry per purpose and lower-cased
 * address. An entry outlives its code: the times of sending stay in it to enforce the hourly
 * limit, and go only when all are over an hour old.
 */
#include "service/accounts/mailed_codes.h"

#include "service/common/message.h"

#include <sodium.h>

namespace {

constexpr int triesPerCode = 5;
constexpr int codesPerHour = 10;

QString keyOf(const QString& address, const QString& purpose) { return purpose + ' ' + address.toLower(); }

// Compares in constant time; the sizes are checked first because sodium_memcmp reads the same
// length from both.
bool same(const QByteArray& a, const QByteArray& b) {
    return a.size() == b.size() && sodium_memcmp(a.constData(), b.constData(), a.size()) == 0;
}

} // namespace

void MailedCodes::send(const QString& address, const QString& purpose) {
    // Runs before the limit is checked, so only the last hour counts: after ten codes the eleventh
    // is refused.
    forgetOld();
    Code& code = codes_[keyOf(address, purpose)];
    if (code.sent.size() >= codesPerHour)
        throw Refusal(429, QStringLiteral("验证码发送过于频繁，请稍后再试"));

    const QDateTime now = QDateTime::currentDateTimeUtc();
    code.text = QString::number(randombytes_uniform(1000000)).rightJustified(6, '0');
    code.expires = now.addSecs(lifetime_);
    code.triesLeft = triesPerCode;
    code.sent.append(now);
    lastCodes_.insert(address.toLower(), code.text);
    qInfo().noquote() << QString("mail to %1: code %2 (%3)").arg(address, code.text, purpose);
}

void MailedCodes::use(const QString& address, const QString& purpose, const QString& text) {
    const auto code = codes_.find(keyOf(address, purpose));
    if (code == codes_.end() || code->text.isEmpty() || code->expires <= QDateTime::currentDateTimeUtc())
        throw Refusal(400, QStringLiteral("验证码已过期，请重新获取"));
    if (code->triesLeft == 0)
        throw Refusal(400, QStringLiteral("验证码错误次数过多，请重新获取"));
    // Counted before comparing, so a wrong guess is always paid for; a right fifth try still
    // passes.
    --code->triesLeft;
    if (!same(code->text.toUtf8(), text.trimmed().toUtf8()))
        throw Refusal(400, QStringLiteral("验证码错误"));
    // Empty text marks the code as used, while the entry keeps its times of sending.
    code->text.clear();
}

void MailedCodes::forgetOld() {
    const QDateTime anHourAgo = QDateTime::currentDateTimeUtc().addSecs(-3600);
    for (auto code = codes_.begin(); code != codes_.end();) {
        code->sent.removeIf([&](const QDateTime& time) { return time < anHourAgo; });
        code = code->sent.isEmpty() ? codes_.erase(code) : std::next(code);
    }
}
