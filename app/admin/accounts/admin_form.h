#pragma once

#include "app/admin/console/admin_request.h"
#include "app/core/screen.h"

/// What an administrator fills in. Its view stays open until the service has accepted it, so that a refusal
/// costs nothing that was typed.
class AdminForm : public Screen {
    Q_OBJECT
    QML_ANONYMOUS
    Q_PROPERTY(bool isSending READ isSending NOTIFY isSendingChanged)

public:
    bool isSending() const { return isSending_; }

signals:
    void isSendingChanged();
    /// The view closes with the answer.
    void accepted(const QVariant& answer);

protected:
    /// Gives what the service answered; none when it did not work, which the person has been told then, with
    /// `problem` before the reason.
    Task<std::optional<Json>> send(AdminRequest request, QString problem);

private:
    void setSending(bool isSending);

    bool isSending_ = false;
};
