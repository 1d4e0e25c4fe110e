#include "app/admin/bots/bot_editor.h"

#include "platform/text/text_form.h"

#include <QRegularExpression>

namespace {

TextPair accountProblem(const QString& id) {
    return id.isEmpty() ? TextPair{QStringLiteral("请选择机器人用户"), QStringLiteral("Choose an account")}
                        : TextPair();
}

QString joined(const Json& list) {
    QStringList texts;
    for (const Json& value : list)
        texts.append(textForm(value));
    return texts.join(QStringLiteral(", "));
}

QStringList separated(const QString& text) {
    static const QRegularExpression separator(QStringLiteral("[,，\\r\\n]"));
    QStringList pieces;
    for (const QString& piece : text.split(separator))
        if (const QString word = piece.trimmed(); !word.isEmpty() && !pieces.contains(word))
            pieces.append(word);
    return pieces;
}

QVariantMap mark(const char* icon, const QString& label, bool isLit) {
    return {{"icon", icon}, {"label", label}, {"isLit", isLit}};
}

} // namespace

BotEditor::BotEditor(const BotAccounts& accounts, const SummonSettings& summon, QObject* parent)
    : QObject(parent)
    , accounts_(accounts)
    , summon_(summon)
    , account_(accountProblem) {
    for (FormField* field : {&account_, &rooms_, &aliases_, &persona_})
        connect(field, &FormField::textChanged, this, &BotEditor::edited);
    connect(&limits_, &NumberSection::edited, this, &BotEditor::edited);
    connect(this, &BotEditor::switched, this, &BotEditor::edited);
    connect(this, &BotEditor::switched, this, &BotEditor::marksChanged);
    connect(&summon, &SummonSettings::rulesChanged, this, &BotEditor::marksChanged);
    connect(&account_, &FormField::textChanged, this, &BotEditor::accountChanged);
    connect(&accounts, &BotAccounts::changed, this, &BotEditor::accountChanged);
}

void BotEditor::setId(const QString& id) {
    id_ = id;
    emit edited();
}

void BotEditor::setDefault(bool isDefault) {
    if (std::exchange(isDefault_, isDefault) == isDefault)
        return;
    emit switched();
    if (isDefault)
        emit becameDefault();
}

std::optional<qint64> BotEditor::accountId() const {
    bool isNumber = false;
    const qint64 id = account_.text().toLongLong(&isNumber);
    return isNumber ? std::optional(id) : std::nullopt;
}

QString BotEditor::accountName() const {
    if (account_.text().isEmpty())
        return QStringLiteral("未选择 Bot 用户");
    const BotAccount* account = accountId() ? accounts_.find(*accountId()) : nullptr;
    return account && !account->username.isEmpty() ? account->username : QStringLiteral("已配置 Bot 用户");
}

QStringList BotEditor::accountOptions() const {
    const QString inactive = QStringLiteral(" · 已停用");
    QStringList options;
    for (const BotAccount& account : accounts_.all()) {
        const QString name =
            account.username.isEmpty() ? QStringLiteral("用户 %1").arg(account.id) : account.username;
        options.append(account.isActive ? name : name + inactive);
    }
    // Its account may be gone, or the list could not be loaded.
    if (accountId() && !accounts_.find(*accountId()))
        options.append(QStringLiteral("当前配置用户") + inactive);
    return options;
}

int BotEditor::accountIndex() const {
    if (!accountId())
        return -1;
    return int(std::ranges::find(accounts_.all(), *accountId(), &BotAccount::id) - accounts_.all().begin());
}

void BotEditor::chooseAccount(int index) {
    if (index >= 0 && index < int(accounts_.all().size()))
        account_.setText(QString::number(accounts_.all()[size_t(index)].id));
}

QVariantList BotEditor::marks() const {
    const bool isCallable = summon_.isEnabled() && canBeSummoned();
    const bool joins = isEnabled_ && joinsEmptyRooms_;
    QVariantList marks{
        mark("power_settings_new", isEnabled_ ? QStringLiteral("已启用") : QStringLiteral("已停用"),
             isEnabled_),
        mark("person_add",
             isCallable      ? QStringLiteral("可召唤")
             : allowsSummon_ ? QStringLiteral("已允许 · 全局关闭")
                             : QStringLiteral("不可召唤"),
             isCallable),
        mark("public", joins ? QStringLiteral("自动驻守") : QStringLiteral("不自动驻守"), joins)};
    if (isDefault_)
        marks.append(mark("star", QStringLiteral("默认 Bot"), true));
    return marks;
}

QString BotEditor::summonNote() const {
    return summon_.isEnabled() ? QStringLiteral("开启后，") + summon_.accessNote()
                               : QStringLiteral("当前全局召唤开关关闭，开启此项后仍需先打开上方的用户召唤。");
}

void BotEditor::read(const Json& record) {
    record_ = record;
    id_ = textForm(valueAt(record, "id")).trimmed();
    isEnabled_ = flagAt(record, "enabled");
    // Older configurations have another name for it.
    const char* joins = record.contains("auto_join_empty_public") ? "auto_join_empty_public" : "auto_join";
    joinsEmptyRooms_ = valueAt(record, joins) != Json(false);
    allowsSummon_ = flagAt(record, "allow_summon");
    isDefault_ = flagAt(record, "default_public");
    occupiesSlot_ = flagAt(record, "occupy_slot");
    account_.setText(textForm(valueAt(record, "user_id")).trimmed());
    rooms_.setText(joined(listAt(record, "rooms")));
    aliases_.setText(joined(listAt(record, "aliases")));
    persona_.setText(textForm(valueAt(record, "persona")));
    limits_.read(record);
    emit switched();
}

Json BotEditor::written() const {
    Json record = record_;
    record["id"] = id_;
    record["enabled"] = isEnabled_;
    record["user_id"] = accountId().value_or(0);
    record["aliases"] = separated(aliases_.text());
    record["rooms"] = separated(rooms_.text());
    record["auto_join_empty_public"] = joinsEmptyRooms_;
    record["default_public"] = isDefault_;
    record["allow_summon"] = allowsSummon_;
    record["occupy_slot"] = occupiesSlot_;
    limits_.write(record);
    record["persona"] = persona_.text().trimmed();
    record.erase("ai");
    record.erase("join_private");
    return record;
}
