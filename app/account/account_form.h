#pragma once

#include "app/core/api_client.h"
#include "app/core/notices.h"
#include "app/core/screen.h"
#include "app/ui/controls/form_field.h"

/// What the account screens have in common: requests that keep their buttons busy and tell the person how
/// they went, and the wait before another code may be asked for.
class AccountForm : public Screen {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("The base of the account screens")
    Q_PROPERTY(bool isSendingCode READ isSendingCode NOTIFY busyChanged)
    Q_PROPERTY(bool isSubmitting READ isSubmitting NOTIFY busyChanged)
    Q_PROPERTY(bool isBusy READ isBusy NOTIFY busyChanged)
    /// Counts down from 60; 0 when a code can be asked for.
    Q_PROPERTY(int countdown READ countdown NOTIFY countdownChanged)
    /// One is on its way, or in the person's mailbox.
    Q_PROPERTY(bool hasSentCode READ hasSentCode NOTIFY countdownChanged)

public:
    bool isSendingCode() const { return isSendingCode_; }
    bool isSubmitting() const { return isSubmitting_; }
    bool isBusy() const { return isSendingCode_ || isSubmitting_; }
    int countdown() const { return countdown_; }
    bool hasSentCode() const { return hasSentCode_; }

signals:
    void busyChanged();
    void countdownChanged();

protected:
    void showMessage(const TextPair& text, SnackTone::Tone tone = SnackTone::warning);

    /// A request without an account. Fails with the service's own text, else with the fallback.
    Task<> post(QString path, Json body, TextPair fallback);
    /// Waits for the request to end; false when it failed, and the person has read why.
    Task<bool> sendCode(Task<> request);
    Task<bool> submit(Task<> request);
    /// It was used.
    void forgetCode();

private:
    Task<bool> whileBusy(bool AccountForm::*flag, Task<> request);
    void setFlag(bool AccountForm::*flag, bool value);
    void startCountdown();
    void countDown();

    bool isSendingCode_ = false;
    bool isSubmitting_ = false;
    int countdown_ = 0;
    bool hasSentCode_ = false;
    std::optional<Timer> timer_;
};
