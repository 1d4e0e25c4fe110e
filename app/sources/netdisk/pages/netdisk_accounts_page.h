#pragma once

#include "app/core/screen.h"
#include "app/sources/netdisk/pages/known_drives.h"
#include "app/ui/lists/steady_rows.h"

/// Where the person tells how to sign in to each drive. Owned by its view.
class NetdiskAccountsPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// Each a KnownDrive.
    Q_PROPERTY(QAbstractListModel* drives READ drives CONSTANT)

public:
    QAbstractListModel* drives() { return &drives_; }

    Q_INVOKABLE void open(const QString& drive) { configure(drive); }
    Q_INVOKABLE void forget(const QString& drive) { clear(drive); }
    Task<> reload();
    Task<> configure(QString drive);
    Task<> clear(QString drive);

private:
    void opened() override;

    SteadyRows<KnownDrive> drives_;
};
