#pragma once

#include "app/admin/console/admin_editor.h"

/// Bans a device by its id. The page keeps the form, and with it what was typed, until the ban has worked.
class DeviceBanForm : public AdminEditor {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString deviceId MEMBER deviceId_ NOTIFY edited)
    Q_PROPERTY(QString reason MEMBER reason_ NOTIFY edited)
    /// What is wrong with the id; empty when nothing is.
    Q_PROPERTY(QString problem READ problem NOTIFY edited)

public:
    QString problem() const;
    Q_INVOKABLE void submit() { ban(); }

signals:
    void edited();

private:
    Task<> ban();

    QString deviceId_;
    QString reason_;
    /// Nothing is wrong before somebody has tried.
    bool hasTried_ = false;
};
