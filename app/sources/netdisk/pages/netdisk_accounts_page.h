#pragma once

#include "app/core/screen.h"

/// Where the person tells how to sign in to each drive. Owned by its view.
class NetdiskAccountsPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// Each a KnownDrive.
    Q_PROPERTY(QVariantList drives READ drives NOTIFY changed)

public:
    const QVariantList& drives() const { return drives_; }

    Q_INVOKABLE void open(const QString& drive) { configure(drive); }
    Q_INVOKABLE void forget(const QString& drive) { clear(drive); }
    Task<> reload();
    Task<> configure(QString drive);
    Task<> clear(QString drive);

signals:
    void changed();

private:
    void opened() override;

    QVariantList drives_;
};
