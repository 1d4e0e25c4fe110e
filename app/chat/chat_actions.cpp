/*
 * Copies the text of a message, with a short notice, and opens the profile of its sender.
 */
#include "app/chat/chat_actions.h"

#include "app/core/notices.h"

#include <QClipboard>
#include <QGuiApplication>

void ChatActions::copyChatText(const QString& text) {
    const QString trimmed = text.trimmed();
    if (trimmed.isEmpty())
        return;
    QGuiApplication::clipboard()->setText(trimmed);
    auto& notices = context_.get<Notices>();
    notices.dismiss();
    notices.showSnackBar(QStringLiteral("消息已复制"), 2000);
}

bool ChatActions::hasProfile(qint64 userId) const {
    // Ids below 1 belong to nobody with a profile. Where the Navigator does not know the page, the
    // answer is false for everyone, and openProfile does nothing.
    return userId > 0 && context_.get<Navigator>().knows(QStringLiteral("UserProfilePage"));
}

void ChatActions::openProfile(qint64 userId, const QString& username) {
    if (hasProfile(userId))
        context_.get<Navigator>().show(QStringLiteral("UserProfilePage"),
                                       {{"userId", userId}, {"username", username}});
}
