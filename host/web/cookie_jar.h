#pragma once

#include <QNetworkCookie>
#include <QObject>
#include <QUrl>

class QWebEngineCookieStore;

/// Knows the cookies of one page's browser, which tells only of changes.
class CookieJar : public QObject {
    Q_OBJECT

public:
    explicit CookieJar(QWebEngineCookieStore& store);

    /// What a request to that address carries: "a=1; b=2".
    QString cookiesFor(const QUrl& address) const;
    void clear();

private:
    QWebEngineCookieStore& store_;
    QList<QNetworkCookie> cookies_;
};
