#pragma once

#include "app/core/screen.h"
#include "platform/async/task.h"

/// The saved accounts, and which of them is current. Owned by its view.
class WebDavAccountsPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// Maps: "id", "name", "server", "username", "kind", "icon" and "isCurrent".
    Q_PROPERTY(QVariantList accounts READ accounts NOTIFY changed)
    Q_PROPERTY(bool isBusy READ isBusy NOTIFY changed)

public:
    void opened() override;
    QVariantList accounts() const;
    bool isBusy() const { return isBusy_; }

    Q_INVOKABLE void addAccount();
    Q_INVOKABLE void editAccount(const QString& id);
    Q_INVOKABLE void remove(const QString& id) { deleteAccount(id); }
    Q_INVOKABLE void choose(const QString& id) { switchAccount(id); }

    Task<> deleteAccount(QString id);
    Task<> switchAccount(QString id);

signals:
    void changed();
    /// Another account is current.
    void switched();

private:
    bool isBusy_ = false;
};
