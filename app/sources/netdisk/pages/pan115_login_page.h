#pragma once

#include "app/core/screen.h"
#include "platform/http/http_message.h"

/// Signs in to drive 115 with a code that its app on a phone scans, or with a cookie out of a browser. Owned
/// by its view, which closes once a cookie is kept.
class Pan115LoginPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// What the code says to a phone; empty while there is none.
    Q_PROPERTY(QString code READ code NOTIFY changed)
    Q_PROPERTY(bool isLoading READ isLoading NOTIFY changed)
    Q_PROPERTY(QString status READ status NOTIFY changed)
    Q_PROPERTY(QString problem READ problem NOTIFY changed)

public:
    QString code() const { return ticket_.qrcode; }
    bool isLoading() const { return isLoading_; }
    const QString& status() const { return status_; }
    const QString& problem() const { return problem_; }

    /// A new code takes the place of the one before, whose answers then count for nothing.
    Q_INVOKABLE void refresh() { fetchQrCode(); }
    Q_INVOKABLE void submitCookie(const QString& text);
    Task<> fetchQrCode();

signals:
    void changed();
    void signedIn();

private:
    struct Ticket {
        QString uid;
        QString time;
        QString sign;
        QString qrcode;
    };

    void opened() override { fetchQrCode(); }
    Task<Ticket> requestTicket();
    /// What the drive last said of the code: 2 when the person has confirmed it, below 0 when it is over.
    Task<int> pollQrStatus(int run);
    Task<> completeQrLogin(Ticket ticket, int run);
    Task<HttpReply> ask(HttpRequest request);
    void show(const QString& status, const QString& problem = {});

    Ticket ticket_;
    QString status_;
    QString problem_;
    bool isLoading_ = false;
    /// Counts the codes.
    int run_ = 0;
};
