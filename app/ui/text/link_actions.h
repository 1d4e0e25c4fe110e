#pragma once

#include "platform/async/task.h"

#include <QQmlEngine>

class AppContext;

/// What a link in a text does.
class LinkActions : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    explicit LinkActions(AppContext& context)
        : context_(context) {}
    static LinkActions* create(QQmlEngine* engine, QJSEngine*);

    /// In the browser, with a toast when that fails.
    Q_INVOKABLE void openLinkWithFeedback(const QString& link) { openWithFeedback(link); }
    Q_INVOKABLE void copyLinkToClipboard(const QString& link) const;
    /// One of the client's own is followed in the client, any other in the browser.
    Q_INVOKABLE void openLink(const QString& link) { follow(link); }

private:
    Task<> openWithFeedback(QString link);
    Task<> follow(QString link);

    AppContext& context_;
};
