#include "app/library/share_text.h"

#include "platform/text/regex_text.h"

std::optional<PastedLinkTarget> extractShareLink(const QString& text) {
    static const auto link = browserRegex("https?://[^\\s<>\"“”()（），。；：！？、【】《》]+");
    // Some drives write "提取码:k1v0" right behind the link.
    static const auto passcodeLabel = browserRegex("(?:提取码|提取碼|访问码|密碼|密码).*$");
    static const auto tail = browserRegex("[.,，。;；:：!?！？)）\\]】》#]+$");
    static const auto passcode =
        browserRegex("(?:提取码|提取碼|访问码|密碼|密码|pwd|password)\\s*[:：=]?\\s*([a-zA-Z0-9]{4,8})", "i");
    const QString url = link.match(text).captured().remove(passcodeLabel).remove(tail);
    if (url.isEmpty())
        return std::nullopt;
    return PastedLinkTarget{url, passcode.match(text).captured(1)};
}
