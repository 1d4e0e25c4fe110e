#pragma once

#include "app/admin/console/admin_editor.h"

/// Changes one account.
class UserForm : public AdminEditor {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(double userId MEMBER userId_)

public:
    Q_INVOKABLE void rename(const QString& username, const QString& email);
    Q_INVOKABLE void disable(bool bansDevice, const QString& reason);

signals:
    /// Its view closes with {"record", "bansDevice"}.
    void disabled(const QVariant& answer);

private:
    Task<> sendNames(Json names);
    Task<> sendDisabled(Json changes);

    double userId_ = 0;
};

/// Enables an account or disables it, as "is_active" of the changes says.
AdminRequest activeChange(qint64 userId, const Json& changes);
