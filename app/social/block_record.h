#pragma once

#include "app/core/auth_session.h"
#include "app/core/notices.h"

/// Who has blocked whom, between the person and others, as far as this session knows. App-wide: a block in
/// one place shows in every other one.
///
///     connect(&blocks, &BlockRecord::changed, this, …);
///     blocks.check(userId);
class BlockRecord : public QObject {
    Q_OBJECT

public:
    explicit BlockRecord(AppContext& context);

    bool theyBlockedMe(qint64 userId) const { return pairs_.value(userId).theyBlockedMe; }
    bool iBlockedThem(qint64 userId) const { return pairs_.value(userId).iBlockedThem; }

    /// Asks the service. Never fails: without an answer all stays as it is.
    Task<> check(qint64 userId);

    /// Asks first. True when it is done; the person has been told, also why it is not.
    Task<bool> block(qint64 userId, QString name, QString reason);
    /// The words for a success and before the reason of a failure; without the former the caller says it.
    struct Words {
        QString done = QStringLiteral("已移除黑名单");
        QString failed = QStringLiteral("移除黑名单失败: ");
    };
    Task<bool> unblock(qint64 userId, QString name, Words words);
    Task<bool> unblock(qint64 userId, QString name) { return unblock(userId, std::move(name), Words()); }

signals:
    void changed(qint64 userId);

private:
    struct Pair {
        bool theyBlockedMe = false;
        bool iBlockedThem = false;
        bool operator==(const Pair&) const = default;
    };

    Task<> request(QString path, QString method, ApiBody body, QString problem);
    void set(qint64 userId, Pair pair);

    AuthSession& session_;
    Notices& notices_;
    QHash<qint64, Pair> pairs_;
};
