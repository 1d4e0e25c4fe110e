#pragma once

#include "app/core/app_context.h"
#include "platform/async/task.h"
#include "platform/http/http_headers.h"
#include "platform/text/json.h"

/// What a new room will be like, whatever it plays: name, size and who may find it. Every form that makes
/// rooms has one, so that the same rules hold in all of them.
class RoomForm : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Part of a form")
    Q_PROPERTY(QString name READ name WRITE setName NOTIFY changed)
    /// What is wrong with a field, once somebody has tried to send it.
    Q_PROPERTY(QString nameError READ nameError NOTIFY changed)
    Q_PROPERTY(QString maxMembers READ maxMembers WRITE setMaxMembers NOTIFY changed)
    Q_PROPERTY(QString limitError READ limitError NOTIFY changed)
    Q_PROPERTY(bool isPrivate READ isPrivate NOTIFY changed)
    /// The room can only be private.
    Q_PROPERTY(bool isPrivacyFixed READ isPrivacyFixed NOTIFY changed)
    /// What the choice between private and public means.
    Q_PROPERTY(QString privacyText READ privacyText NOTIFY changed)
    /// Why it is; empty while there is a choice.
    Q_PROPERTY(QString privacyNote READ privacyNote NOTIFY changed)
    Q_PROPERTY(bool isPublicAllowed READ isPublicAllowed NOTIFY changed)
    Q_PROPERTY(bool isSending READ isSending NOTIFY changed)

public:
    struct Rules {
        /// The name of a room whose field is left empty; without it a name is needed.
        QString nameIfEmpty;
        /// Even a room for three and fewer may be open to all.
        bool maySmallBePublic = false;
        /// The person has to confirm that everybody will see the room.
        bool asksBeforePublic = false;
        /// What is said of a private room, and of one that everybody sees; one sentence for both when empty.
        QString privateText = {};
        QString publicText = {};
    };

    RoomForm(AppContext& context, Rules rules, int maxMembers = 100);

    const QString& name() const { return name_; }
    void setName(const QString& name);
    const QString& nameError() const { return nameError_; }
    const QString& maxMembers() const { return maxMembers_; }
    void setMaxMembers(const QString& text);
    const QString& limitError() const { return limitError_; }
    bool isPrivate() const { return isPrivate_ || isPrivacyFixed(); }
    bool isPrivacyFixed() const;
    QString privacyText() const;
    QString privacyNote() const;
    /// Whether the service offers rooms to everybody.
    bool isPublicAllowed() const;
    bool isSending() const { return isSending_; }

    Q_INVOKABLE void setPrivate(bool isPrivate) { choosePrivate(isPrivate); }

    /// False when something is missing; the fields say what.
    bool check();
    /// Makes the room: `video` is what it plays, as in SourceRoom. Gives its record. Fails with the service's
    /// own words; the form stays as it is then.
    Task<Json> send(Json video, HttpHeaders headers = {});

signals:
    void changed();

protected:
    AppContext& context() const { return context_; }
    void setSending(bool isSending);

private:
    Task<> choosePrivate(bool isPrivate);
    int limit() const { return maxMembers_.trimmed().toInt(); }

    AppContext& context_;
    Rules rules_;
    QString name_;
    QString maxMembers_;
    QString nameError_;
    QString limitError_;
    bool isPrivate_ = true;
    bool isSending_ = false;
};
