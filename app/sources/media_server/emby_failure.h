#pragma once

#include "platform/http/http_message.h"

/// Why a media server did not do what it was asked to, with a text for the person.
class EmbyFailure : public Failure {
public:
    EmbyFailure(QString message, long status)
        : Failure(std::move(message))
        , status_(status) {}

    /// 0 when the server was not reached.
    long status() const { return status_; }
    /// The session, or the password, is no longer good. Everything else may pass.
    bool isRefusal() const { return status_ == 401 || status_ == 403; }

private:
    long status_;
};

/// A refusal that only the person can mend: no password was kept for the account.
class EmbyPasswordMissing : public EmbyFailure {
public:
    EmbyPasswordMissing()
        : EmbyFailure(QStringLiteral("这台电脑没有保存该账号的密码，请重新输入"), 401) {}
};

/// `what` says what failed: "获取媒体详情失败".
EmbyFailure mapEmbyError(const HttpReply& reply, const QString& what);
EmbyFailure mapEmbyError(const std::exception& error, const QString& what);
