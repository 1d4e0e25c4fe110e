#pragma once

#include "app/sources/webdav/webdav_account.h"
#include "platform/preferences/preferences.h"
#include "platform/secrets/secrets.h"

struct SavedWebDavAccounts {
    std::vector<WebDavAccount> accounts;
    /// Empty when there is none.
    QString currentId;
};

/// Keeps the accounts, encrypted with their passwords and tokens.
class WebDavAccountStore {
public:
    WebDavAccountStore(Preferences& preferences, Secrets& secrets)
        : preferences_(preferences)
        , secrets_(secrets) {}

    /// Once the secrets are ready. A record that cannot be read costs only itself; the one server that older
    /// versions knew becomes an account.
    SavedWebDavAccounts load();
    void save(const SavedWebDavAccounts& saved);
    /// Older versions left the password in the clear. It goes once the accounts are on disk.
    Task<> forgetSingleAccount();

private:
    std::optional<WebDavAccount> singleAccount() const;

    Preferences& preferences_;
    Secrets& secrets_;
};
