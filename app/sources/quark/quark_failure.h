#pragma once

#include "platform/async/failure.h"

/// Why the drive did not do what was asked.
class QuarkFailure : public Failure {
public:
    enum class Kind {
        signInNeeded, ///< nobody is signed in, or the drive no longer knows who it is
        refused,      ///< the drive answered, and said no
        unreachable   ///< no answer, or none that can be read
    };

    QuarkFailure(Kind kind, QString message, qint64 code = 0)
        : Failure(std::move(message))
        , kind_(kind)
        , code_(code) {}

    Kind kind() const { return kind_; }
    /// The drive's own number of a refusal.
    qint64 code() const { return code_; }

    static QuarkFailure signInNeeded() { return {Kind::signInNeeded, QStringLiteral("需要登录夸克云盘")}; }

private:
    Kind kind_;
    qint64 code_;
};
