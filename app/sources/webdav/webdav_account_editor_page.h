#pragma once

#include "app/core/screen.h"
#include "app/sources/webdav/webdav_account.h"
#include "app/ui/controls/form_field.h"

/// Where a server is and who one is there. Nothing is saved before the server has let the user in. Owned by
/// its view.
class WebDavAccountEditorPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// Beside the current account. Else the person goes there.
    Q_PROPERTY(bool addNew MEMBER addNew_)
    /// The one that is changed; empty for a new one.
    Q_PROPERTY(QString accountId MEMBER accountId_)
    Q_PROPERTY(FormField* server READ server CONSTANT)
    Q_PROPERTY(FormField* username READ username CONSTANT)
    Q_PROPERTY(FormField* password READ password CONSTANT)
    /// Below the server's address, where its files begin.
    Q_PROPERTY(FormField* path READ path CONSTANT)
    Q_PROPERTY(QString serverType READ serverType WRITE chooseServerType NOTIFY changed)
    Q_PROPERTY(bool isBusy READ isBusy NOTIFY changed)
    /// Why the server could not be reached.
    Q_PROPERTY(QString problem READ problem NOTIFY changed)

public:
    WebDavAccountEditorPage();
    void opened() override { prefill(); }

    FormField* server() { return &server_; }
    FormField* username() { return &username_; }
    FormField* password() { return &password_; }
    FormField* path() { return &path_; }
    QString serverType() const { return serverKindOf(serverType_).name; }
    void chooseServerType(const QString& name);
    bool isBusy() const { return isBusy_; }
    const QString& problem() const { return problem_; }

    Q_INVOKABLE void submit() { save(); }
    /// The person has left: what is still being tried is no longer wanted.
    Q_INVOKABLE void giveUp();
    Task<> save();

signals:
    void changed();
    void saved();

private:
    void prefill();
    void applyPathPreset();

    bool addNew_ = false;
    QString accountId_;
    FormField server_, username_, password_, path_;
    ServerType serverType_ = ServerType::standard;
    bool isBusy_ = false;
    QString problem_;
};
