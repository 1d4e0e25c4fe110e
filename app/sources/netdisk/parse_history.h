#pragma once

#include "app/core/auth_session.h"

#include <QDateTime>

/// A share that was opened by its link.
struct NetdiskParseRecord {
    QString url;
    QString passcode;
    /// The id of its drive.
    QString provider;
    QDateTime createdAt;

    /// The same share, whenever it was opened. With another pass code it is another one.
    bool isSameAs(const NetdiskParseRecord& other) const {
        return url == other.url && passcode == other.passcode && provider == other.provider;
    }
};

/// The shares that the signed-in user has opened on this machine, newest first. Each change gives the new
/// list.
class NetdiskParseHistoryStore {
public:
    using Records = std::vector<NetdiskParseRecord>;

    NetdiskParseHistoryStore(Preferences& preferences, const AuthSession& session)
        : preferences_(preferences)
        , session_(session) {}

    /// `now` stands in for a time that cannot be read.
    Records load(const QDateTime& now) const;
    Records add(const NetdiskParseRecord& record) const;
    Records remove(const NetdiskParseRecord& record) const;
    void clear() const;

private:
    void save(const Records& records) const;
    QString key() const;

    Preferences& preferences_;
    const AuthSession& session_;
};
