#pragma once

#include "engine/message_codec.h"

#include <QWebEngineUrlRequestInterceptor>

/// Sees every request of a page: of its frames, its workers and its players, and where redirects lead.
class RequestWatch : public QWebEngineUrlRequestInterceptor {
    Q_OBJECT

public:
    /// Keeps each request from leaving.
    void block() { isBlocking_ = true; }

    void interceptRequest(QWebEngineUrlRequestInfo& request) override;

signals:
    void asked();
    void sourceLoaded(const char* type, const MessageValue& source);

private:
    bool isBlocking_ = false;
    bool hasPlaylist_ = false;
};
