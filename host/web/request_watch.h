#pragma once

#include "engine/message_codec.h"

#include <QUrl>
#include <QWebEngineUrlRequestInterceptor>

#include <map>

/// Sees every request of a page: of its frames, its workers and its players, and where redirects lead.
class RequestWatch : public QWebEngineUrlRequestInterceptor {
    Q_OBJECT

public:
    /// Keeps each request from leaving.
    void block() { isBlocking_ = true; }
    /// These headers go out with the page itself, which may come from the host of that address only: the
    /// engine would carry them on to any other that it is redirected to. An empty address ends it.
    void guard(const QUrl& address, std::map<std::string, std::string> headers);

    void interceptRequest(QWebEngineUrlRequestInfo& request) override;

signals:
    void asked();
    void sourceLoaded(const char* type, const MessageValue& source);

private:
    bool holdsBack(QWebEngineUrlRequestInfo& request) const;

    bool isBlocking_ = false;
    QUrl guarded_;
    std::map<std::string, std::string> headers_;
    bool hasPlaylist_ = false;
};
