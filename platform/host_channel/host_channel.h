#pragma once

#include "platform/async/failure.h"
#include "platform/async/task.h"
#include "platform/text/json.h"

/// The program runs without a host (as tests do), or the host knows no such method.
class HostMethodMissing : public Failure {
public:
    using Failure::Failure;
};

/// The host refused a call. The message is the host's own.
class HostCallFailed : public Failure {
public:
    HostCallFailed(QString code, QString message, Json details)
        : Failure(std::move(message))
        , code(std::move(code))
        , details(std::move(details)) {}

    QString code;
    Json details;
};

/// Calls methods of the host (the executable around the application) and receives its calls on one named
/// channel. Owned by whoever speaks on it; several may use the same name. UI thread.
class HostChannel : public QObject {
    Q_OBJECT

public:
    explicit HostChannel(QString name, QObject* parent = nullptr);

    Task<Json> invoke(QString method, Json argument = nullptr);

signals:
    void called(const QString& method, const Json& argument);

private:
    void receive(const std::string& channel, const std::string& message);

    std::string name_;
};
