#pragma once

#include "app/core/app_context.h"

/// What every chat offers on a message and its sender.
class ChatActions : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    explicit ChatActions(AppContext& context)
        : context_(context) {}
    static ChatActions* create(QQmlEngine* engine, QJSEngine*) {
        return new ChatActions(AppContext::of(*engine));
    }

    /// Says so; blanks alone are not worth it.
    Q_INVOKABLE void copyChatText(const QString& text);
    Q_INVOKABLE bool hasProfile(qint64 userId) const;
    Q_INVOKABLE void openProfile(qint64 userId, const QString& username);

private:
    AppContext& context_;
};
