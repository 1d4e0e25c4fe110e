#include "app/admin/bots/bot_list.h"

#include <QSet>

BotList::BotList(const BotAccounts& accounts, const SummonSettings& summon)
    : accounts_(accounts)
    , summon_(summon) {}

int BotList::enabledCount() const { return int(std::ranges::count_if(bots_, &BotEditor::isEnabled)); }

int BotList::summonableCount() const { return int(std::ranges::count_if(bots_, &BotEditor::canBeSummoned)); }

int BotList::defaultCount() const {
    return int(std::ranges::count_if(bots_, [](auto* bot) { return bot->isEnabled() && bot->isDefault(); }));
}

bool BotList::hasAccount(qint64 accountId) const {
    return std::ranges::any_of(bots_, [&](auto* bot) { return bot->accountId() == accountId; });
}

/// A bot that was given another account keeps its id, so the plain one may be taken.
QString BotList::freeId(qint64 accountId) const {
    const QString plain = QStringLiteral("user-%1").arg(accountId);
    QString id = plain;
    for (int number = 2; std::ranges::find(bots_, id, &BotEditor::id) != bots_.end(); ++number)
        id = QStringLiteral("%1-%2").arg(plain).arg(number);
    return id;
}

BotEditor* BotList::add(qint64 accountId) {
    BotEditor* bot = append({{"id", freeId(accountId)}, {"user_id", accountId}});
    emit changed();
    emit edited();
    return bot;
}

BotEditor* BotList::append(const Json& record) {
    auto* bot = new BotEditor(accounts_, summon_, this);
    bot->read(record);
    connect(bot, &BotEditor::edited, this, &BotList::edited);
    connect(bot, &BotEditor::switched, this, &BotList::changed);
    connect(bot, &BotEditor::becameDefault, this, [this, bot] {
        for (BotEditor* other : bots_)
            if (other != bot)
                other->setDefault(false);
    });
    beginInsertRows({}, count(), count());
    bots_.push_back(bot);
    endInsertRows();
    return bot;
}

void BotList::remove(BotEditor* bot) {
    const auto found = std::ranges::find(bots_, bot);
    if (found == bots_.end())
        return;
    const int row = int(found - bots_.begin());
    beginRemoveRows({}, row, row);
    bots_.erase(found);
    endRemoveRows();
    // Its card is still there until the next event.
    bot->deleteLater();
    emit changed();
    emit edited();
}

void BotList::completeIds() {
    for (BotEditor* bot : bots_)
        if (bot->id().isEmpty())
            bot->setId(freeId(bot->accountId().value_or(0)));
}

QString BotList::problem() const {
    QSet<QString> ids;
    QSet<qint64> accounts;
    for (const BotEditor* bot : bots_) {
        if (ids.contains(bot->id()))
            return QStringLiteral("Bot id「%1」重复，请修改后再保存。").arg(bot->id());
        ids.insert(bot->id());
        if (const auto account = bot->accountId()) {
            if (accounts.contains(*account))
                return QStringLiteral("机器人用户不能重复，请修改后再保存。");
            accounts.insert(*account);
        }
    }
    return {};
}

void BotList::read(const std::vector<Json>& records) {
    while (bots_.size() > records.size())
        remove(bots_.back());
    for (size_t row = 0; row < records.size(); ++row)
        if (row < bots_.size())
            bots_[row]->read(records[row]);
        else
            append(records[row]);
    emit changed();
}

Json BotList::written() const {
    Json records = Json::array();
    for (const BotEditor* bot : bots_)
        records.push_back(bot->written());
    return records;
}

QVariant BotList::data(const QModelIndex& index, int role) const {
    return index.isValid() && index.row() < count() && role == Qt::UserRole
               ? QVariant::fromValue(at(index.row()))
               : QVariant();
}
