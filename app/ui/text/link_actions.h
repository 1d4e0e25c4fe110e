#pragma once

#include <QQmlEngine>

class AppContext;

/// Hands links to the system. Links come from servers and other people, so only web and mail addresses
/// reach it: anything else could start a program or open a file.
class LinkActions : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    explicit LinkActions(AppContext& context)
        : context_(context) {}
    static LinkActions* create(QQmlEngine* engine, QJSEngine*);

    static bool canOpenExternalUrl(const QString& url);
    /// In the person's browser or mail program; false when that was not possible.
    static bool openExternalUrl(const QString& url);
    /// The same, with a toast when it fails.
    Q_INVOKABLE void openLinkWithFeedback(const QString& link) const;
    Q_INVOKABLE void copyLinkToClipboard(const QString& link) const;
    /// A link inside a text: one of the client's own is followed in the client.
    Q_INVOKABLE void openLink(const QString& link) const;

private:
    AppContext& context_;
};
