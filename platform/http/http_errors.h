#pragma once

#include "platform/async/failure.h"

#include <chrono>

/// What can keep a request from being answered. An answer of any status is no error.

class HttpTimeoutError : public Failure {
public:
    explicit HttpTimeoutError(std::chrono::milliseconds limit, QString message = QStringLiteral("请求超时"))
        : Failure(std::move(message))
        , limit_(limit) {}
    std::chrono::milliseconds limit() const { return limit_; }

private:
    std::chrono::milliseconds limit_;
};

/// The server was not reached, or the connection broke before the answer was complete.
class HttpConnectionError : public Failure {
public:
    using Failure::Failure;
};

/// The server's certificate is not trusted, or no secure connection came about.
class HttpHandshakeError : public Failure {
public:
    explicit HttpHandshakeError(QString detail, const QString& message = QStringLiteral("安全连接失败"))
        : Failure(message)
        , detail_(std::move(detail)) {}
    /// Why, in English, for the log.
    const QString& detail() const { return detail_; }

private:
    QString detail_;
};

/// The address, or one that it redirects to, is none of http or https.
class HttpRefusedUrlError : public Failure {
public:
    using Failure::Failure;
};
