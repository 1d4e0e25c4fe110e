#include "app/account/account_checks.h"

#include <QRegularExpression>

namespace {

constexpr int shortestPassword = 6;

TextPair required(const QString& text, const TextPair& problem) {
    return text.isEmpty() ? problem : TextPair();
}

} // namespace

bool isEmailAddress(const QString& text) {
    static const QRegularExpression pattern(
        QStringLiteral("\\A[a-zA-Z0-9._%+-]+@[a-zA-Z0-9.-]+\\.[a-zA-Z]{2,}\\z"));
    return pattern.match(text).hasMatch();
}

TextPair checkIdentifier(const QString& text) {
    return required(text.trimmed(), {"请输入邮箱或用户名", "Enter your e-mail or user name"});
}

TextPair checkSignInPassword(const QString& text) {
    return required(text, {"请输入密码", "Enter your password"});
}

TextPair checkUsername(const QString& text) {
    const QString name = text.trimmed();
    if (text.isEmpty())
        return {"请输入用户名", "Choose a user name"};
    if (name.isEmpty())
        return {"用户名不能为空或只包含空格", "A user name cannot be only spaces"};
    if (name.contains(' '))
        return {"用户名不能包含空格", "A user name cannot contain spaces"};
    return {};
}

TextPair checkEmail(const QString& text) {
    if (text.isEmpty())
        return {"请输入邮箱", "Enter your e-mail"};
    if (!isEmailAddress(text.trimmed()))
        return {"请输入有效的邮箱地址", "That is not a valid e-mail address"};
    return {};
}

TextPair checkCode(const QString& text) {
    return required(text.trimmed(), {"请输入验证码", "Enter the code from the e-mail"});
}

TextPair checkNewPassword(const QString& text) {
    if (text.isEmpty())
        return {"请输入密码", "Choose a password"};
    if (text.size() < shortestPassword)
        return {"密码长度至少6位", "A password has at least 6 characters"};
    return {};
}

TextPair checkCurrentPassword(const QString& text) {
    return required(text, {"请输入当前账号密码", "Enter your current password"});
}

TextPair checkReplacementEmail(const QString& text, const QString& currentEmail) {
    const QString email = text.trimmed();
    if (email.isEmpty())
        return {"请输入新邮箱", "Enter the new e-mail"};
    if (!isEmailAddress(email))
        return {"邮箱格式不正确", "That is not a valid e-mail address"};
    if (email.compare(currentEmail, Qt::CaseInsensitive) == 0)
        return {"新邮箱与当前邮箱相同", "That is your current e-mail already"};
    return {};
}

QString invitationCodeIn(const QString& text) {
    static const QRegularExpression pattern(QStringLiteral("邀请码[：:\\s]*([A-Za-z0-9]+)"));
    const QRegularExpressionMatch match = pattern.match(text);
    return match.hasMatch() ? match.captured(1) : text;
}
