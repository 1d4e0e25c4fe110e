#pragma once

#include "app/admin/bots/bot_editor.h"

#include <QAbstractListModel>

/// The bots of the configuration, in its order; each row has its BotEditor as `bot`.
class BotList : public QAbstractListModel {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Part of the configuration")
    Q_PROPERTY(int count READ count NOTIFY changed)
    Q_PROPERTY(int enabledCount READ enabledCount NOTIFY changed)
    Q_PROPERTY(int summonableCount READ summonableCount NOTIFY changed)
    Q_PROPERTY(int defaultCount READ defaultCount NOTIFY changed)

public:
    BotList(const BotAccounts& accounts, const SummonSettings& summon);

    int count() const { return int(bots_.size()); }
    int enabledCount() const;
    int summonableCount() const;
    int defaultCount() const;
    BotEditor* at(int row) const { return bots_.at(size_t(row)); }
    const std::vector<BotEditor*>& all() const { return bots_; }

    bool hasAccount(qint64 accountId) const;
    /// A new one, which does nothing until somebody sets it up.
    BotEditor* add(qint64 accountId);
    void remove(BotEditor* bot);

    /// Gives those an id that came without one.
    void completeIds();
    /// What keeps them from being saved together; empty when nothing does.
    QString problem() const;
    /// Rows that stay keep their place and what is unfolded in them.
    void read(const std::vector<Json>& records);
    Json written() const;

    int rowCount(const QModelIndex& parent = {}) const override { return parent.isValid() ? 0 : count(); }
    QVariant data(const QModelIndex& index, int role) const override;
    QHash<int, QByteArray> roleNames() const override { return {{Qt::UserRole, "bot"}}; }

signals:
    void changed();
    void edited();

private:
    BotEditor* append(const Json& record);
    QString freeId(qint64 accountId) const;

    const BotAccounts& accounts_;
    const SummonSettings& summon_;
    std::vector<BotEditor*> bots_;
};
