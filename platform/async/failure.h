#pragma once

#include <QString>

#include <exception>

/// An error whose text may be shown to a person. Every typed error of the client derives from it.
class Failure : public std::exception {
public:
    explicit Failure(QString message)
        : message_(std::move(message))
        , utf8_(message_.toUtf8()) {}

    const QString& message() const { return message_; }
    const char* what() const noexcept override { return utf8_.constData(); }

private:
    QString message_;
    QByteArray utf8_;
};

/// What an awaited task throws when its object is gone or a newer run has taken its place. Nobody is
/// told of it: let it pass through.
class Cancelled : public std::exception {
public:
    const char* what() const noexcept override { return "cancelled"; }
};

/// The text of any error: a Failure's message, else what().
QString errorText(const std::exception& error);
QString errorText(const std::exception_ptr& error);
