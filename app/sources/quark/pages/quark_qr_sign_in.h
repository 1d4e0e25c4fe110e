#pragma once

#include "app/core/app_context.h"
#include "app/sources/quark/quark_hosts.h"
#include "platform/http/http_message.h"

/// Signs in to the drive with a code that its app on a phone scans. It begins with `refresh` and goes on
/// until the code is confirmed or has run out. Belongs to the sign-in page.
class QuarkQrSignIn : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Part of the sign-in page")
    /// What the code says to a phone; empty while there is none.
    Q_PROPERTY(QString code READ code NOTIFY changed)
    Q_PROPERTY(bool isLoading READ isLoading NOTIFY changed)
    Q_PROPERTY(QString status READ status NOTIFY changed)
    Q_PROPERTY(QString problem READ problem NOTIFY changed)

public:
    QuarkQrSignIn(AppContext& context, QObject* parent)
        : QObject(parent)
        , context_(context) {}

    QString code() const;
    bool isLoading() const { return isLoading_; }
    const QString& status() const { return status_; }
    const QString& problem() const { return problem_; }

    /// A new code takes the place of the one before.
    Q_INVOKABLE void refresh() { run(++run_); }
    /// While somebody signs in another way, nobody needs to ask.
    void setPaused(bool isPaused) { isPaused_ = isPaused; }

signals:
    void changed();
    void signedIn();

private:
    Task<> run(int run);
    Task<> requestCode(int run);
    /// The ticket of a confirmed code; empty when it has run out or another one took its place.
    Task<QString> confirmedTicket(int run);
    Task<> finish(QString ticket);
    Task<HttpReply> ask(QString url);
    void show(const QString& status, const QString& problem = {});

    AppContext& context_;
    int run_ = 0;
    bool isPaused_ = false;
    bool isLoading_ = true;
    QString token_;
    /// What the drive set while it gave the code.
    QStringList cookies_;
    QString status_;
    QString problem_;
};
