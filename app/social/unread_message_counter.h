#pragma once

#include "app/core/auth_session.h"
#include "platform/async/latest_run.h"

class Navigator;

/// How many private messages the person has not read yet. App-wide.
class UnreadMessageCounter : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    APP_WIDE(UnreadMessageCounter)
    Q_PROPERTY(int total READ total NOTIFY changed)

public:
    explicit UnreadMessageCounter(AppContext& context);

    int total() const { return total_; }

    /// Never fails: without an answer the last count stands.
    Task<> refresh();
    /// Counts now and every half minute, until the session ends.
    void startPolling();
    /// The conversations; the count is read anew when the person comes back.
    Q_INVOKABLE void showChats() { openChatList(); }

signals:
    void changed();

private:
    Task<> openChatList();
    void setTotal(int total);

    AuthSession& session_;
    Navigator& navigator_;
    Timer poll_;
    LatestRun latest_;
    int total_ = 0;
};
