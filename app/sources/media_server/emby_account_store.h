#pragma once

#include "platform/clock/clock.h"
#include "platform/preferences/preferences.h"
#include "platform/secrets/secrets.h"

/// A person's account on one media server. Its password lies with the secrets, not here.
struct EmbyAccount {
    QString id;
    QString serverUrl;
    QString username;
    QString nickname;
    QString serverName;
    /// ISO 8601.
    QString createdAt;
    QString lastUsedAt;

    QString displayName() const { return serverName.isEmpty() ? serverUrl : serverName; }
    /// What an account is without its names and times.
    bool isSameAs(const EmbyAccount& other) const {
        return id == other.id && serverUrl == other.serverUrl && username == other.username;
    }
};

/// The saved accounts and which of them is the current one. A record that cannot be read costs only itself.
/// App-wide.
class EmbyAccountStore : public QObject {
    Q_OBJECT

public:
    EmbyAccountStore(Preferences& preferences, Secrets& secrets, Clock& clock)
        : preferences_(preferences)
        , secrets_(secrets)
        , clock_(clock) {}

    /// Takes over what older versions left: passwords inside the list, and the one server that they knew.
    /// Done once passwords can be read.
    Task<> ready();

    std::vector<EmbyAccount> loadAccounts();
    std::optional<EmbyAccount> find(const QString& id);
    QString currentAccountId() const;
    std::optional<EmbyAccount> currentAccount() { return find(currentAccountId()); }
    /// An empty id stands for none.
    void setCurrentAccountId(const QString& id);

    /// Gives it its id and its times.
    EmbyAccount add(EmbyAccount account, const QString& password);
    /// Changes this one record in the list as it is now. Fails with "账号不存在".
    EmbyAccount change(const QString& id, const std::function<void(EmbyAccount&)>& edit);
    void remove(const QString& id);

    QString passwordOf(const QString& id);
    void setPassword(const QString& id, const QString& password);

signals:
    void changed();

private:
    void save(const std::vector<EmbyAccount>& accounts);
    void takeOverPasswords();
    void migrateLegacyAccount();
    QString now() const { return clock_.now().toString(Qt::ISODateWithMs); }

    Preferences& preferences_;
    Secrets& secrets_;
    Clock& clock_;
};
