#pragma once

#include "app/core/app_context.h"
#include "platform/async/task.h"
#include "platform/text/json.h"

class AuthSession;
class Navigator;

/// The bot that can be called into a room and answers when it is mentioned there. Owned by the room page.
class RoomBot : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Owned by a room page")
    Q_PROPERTY(QString title READ title NOTIFY changed)
    Q_PROPERTY(QString subtitle READ subtitle NOTIFY changed)
    Q_PROPERTY(bool isActive READ isActive NOTIFY changed)
    Q_PROPERTY(bool isBusy READ isBusy NOTIFY changed)
    /// Whether a press does anything now.
    Q_PROPERTY(bool canAct READ canAct NOTIFY changed)

public:
    RoomBot(AppContext& context, QString roomCode);

    QString title() const;
    QString subtitle() const;
    bool isActive() const { return says("active"); }
    bool isBusy() const { return isBusy_; }
    bool canAct() const;

    /// Summons a bot, or ends the stay of the one that is there.
    Q_INVOKABLE void act();
    Task<> loadBotStatus();
    /// Somebody came or went: perhaps a bot, which another member called or sent away.
    void onMemberChanged(const QString& name);
    /// Lets the person choose when there are several.
    Task<> summonBot();
    Task<> endBotStay();

signals:
    void changed();
    /// For the notices over the film.
    void noticed(const QString& text, const QString& icon, const QString& style);

private:
    bool says(const char* key) const { return valueAt(status_, key) == Json(true); }
    bool isOccupied() const { return says("occupied"); }
    Task<> summonRoomBot(QString id);
    /// Sends it, says how it went and reads the status anew.
    Task<> request(const char* action, Json body, QString fallback, QString success, QString icon);
    void setBusy(bool isBusy);
    QString address(const char* action = "") const;

    AuthSession& session_;
    Navigator& navigator_;
    QString roomCode_;
    Json status_ = Json::object();
    bool isBusy_ = false;
};
