#pragma once

#include "app/admin/accounts/device_ban_form.h"
#include "app/admin/accounts/page_turner.h"
#include "app/core/screen.h"
#include "app/ui/lists/paged_list.h"
#include "platform/text/json.h"

/// A device that nobody may use.
struct DeviceBan {
    Q_GADGET
    QML_VALUE_TYPE(deviceBan)
    Q_PROPERTY(QString deviceId MEMBER deviceId CONSTANT)
    Q_PROPERTY(QString reason MEMBER reason CONSTANT)
    Q_PROPERTY(QString bannedAt MEMBER bannedAt CONSTANT)
    /// Empty for a ban that does not end by itself.
    Q_PROPERTY(QString expiresAt MEMBER expiresAt CONSTANT)
    Q_PROPERTY(qint64 affectedUsers MEMBER affectedUsers CONSTANT)

public:
    QString deviceId, reason, bannedAt, expiresAt;
    qint64 affectedUsers = 0;
};

DeviceBan readDeviceBan(const Json& record);

/// State of the page on which an administrator bans devices and lifts the bans. Owned by its view.
class DeviceBansAdminPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(PagedListModel* bans READ bans CONSTANT)
    Q_PROPERTY(PageTurner* pager READ pager CONSTANT)

public:
    PagedListModel* bans() { return &bans_; }
    PageTurner* pager() { return &pager_; }

    Q_INVOKABLE void reload() { pager_.reload(); }
    Q_INVOKABLE void openForm(DeviceBanForm* form) { ban(form); }
    Q_INVOKABLE void lift(const QString& deviceId) { unbanDevice(deviceId); }

private:
    using Bans = PagedList<DeviceBan>;

    Task<Bans::Page> loadBans();
    Task<> ban(DeviceBanForm* form);
    Task<> unbanDevice(QString deviceId);

    Bans bans_{[this](int) { return loadBans(); }, &DeviceBan::deviceId, this};
    PageTurner pager_{bans_};
};
