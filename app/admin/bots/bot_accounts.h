#pragma once

#include "platform/text/json.h"

#include <QObject>

#include <optional>
#include <vector>

/// A user of the service under which a bot speaks.
struct BotAccount {
    qint64 id = 0;
    QString username;
    bool isActive = false;
};

/// The accounts that bots can have.
class BotAccounts : public QObject {
    Q_OBJECT

public:
    /// None when the record has no number as its id.
    static std::optional<BotAccount> accountIn(const Json& record);

    const std::vector<BotAccount>& all() const { return all_; }
    const BotAccount* find(qint64 id) const;
    void show(const Json& records);
    void add(const BotAccount& account);

signals:
    void changed();

private:
    std::vector<BotAccount> all_;
};
