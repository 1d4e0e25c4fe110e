/*
 * Declares the account list for QML: a value type for one row and the page that fills a row model
 * with such values. QML calls remove() and choose(), which start the coroutines, and it learns of
 * progress through changed() and switched().
 */
#pragma once

#include "app/core/screen.h"
#include "app/ui/lists/steady_rows.h"
#include "platform/async/task.h"

/// An account as it is listed.
class ListedWebDavAccount {
    Q_GADGET
    QML_ANONYMOUS
    Q_PROPERTY(QString id MEMBER id CONSTANT)
    Q_PROPERTY(QString name MEMBER name CONSTANT)
    Q_PROPERTY(QString server MEMBER server CONSTANT)
    Q_PROPERTY(QString username MEMBER username CONSTANT)
    Q_PROPERTY(QString kind MEMBER kind CONSTANT)
    Q_PROPERTY(QString icon MEMBER icon CONSTANT)
    Q_PROPERTY(bool isCurrent MEMBER isCurrent CONSTANT)

public:
    QString id;
    QString name;
    QString server;
    QString username;
    QString kind;
    QString icon;
    bool isCurrent = false;

    // Compares every field, isCurrent too, so that an account that becomes current differs from
    // its earlier row.
    bool operator==(const ListedWebDavAccount&) const = default;
};

/// The saved accounts, and which of them is current. Owned by its view.
class WebDavAccountsPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// Each a ListedWebDavAccount.
    Q_PROPERTY(QAbstractListModel* accounts READ accounts CONSTANT)
    Q_PROPERTY(int count READ count NOTIFY changed)
    Q_PROPERTY(bool isBusy READ isBusy NOTIFY changed)

public:
    void opened() override;
    QAbstractListModel* accounts() { return &accounts_; }
    int count() const { return accounts_.rowCount(); }
    bool isBusy() const { return isBusy_; }

    Q_INVOKABLE void addAccount();
    Q_INVOKABLE void editAccount(const QString& id);
    // The task is dropped here and in choose(): QML gets no result, only the notices and signals.
    Q_INVOKABLE void remove(const QString& id) { deleteAccount(id); }
    Q_INVOKABLE void choose(const QString& id) { switchAccount(id); }

    Task<> deleteAccount(QString id);
    Task<> switchAccount(QString id);

signals:
    void changed();
    /// Another account is current.
    void switched();

private:
    void show();

    SteadyRows<ListedWebDavAccount> accounts_;
    // True while a switch is awaited. Deleting neither sets nor checks it.
    bool isBusy_ = false;
};
