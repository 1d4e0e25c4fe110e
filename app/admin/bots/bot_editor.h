#pragma once

#include "app/admin/bots/bot_accounts.h"
#include "app/admin/bots/summon_settings.h"

/// One bot of the configuration while it is edited. Keys that the page does not know are kept.
class BotEditor : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Part of a BotList")
    /// Made by the client; nobody types it.
    Q_PROPERTY(QString id READ id NOTIFY edited)
    Q_PROPERTY(bool isEnabled MEMBER isEnabled_ NOTIFY switched)
    Q_PROPERTY(bool joinsEmptyRooms MEMBER joinsEmptyRooms_ NOTIFY switched)
    Q_PROPERTY(bool allowsSummon MEMBER allowsSummon_ NOTIFY switched)
    Q_PROPERTY(bool isDefault READ isDefault WRITE setDefault NOTIFY switched)
    Q_PROPERTY(bool occupiesSlot MEMBER occupiesSlot_ NOTIFY switched)
    Q_PROPERTY(FormField* rooms READ rooms CONSTANT)
    Q_PROPERTY(FormField* aliases READ aliases CONSTANT)
    Q_PROPERTY(FormField* persona READ persona CONSTANT)
    Q_PROPERTY(NumberSection* limits READ limits CONSTANT)

    /// The id of the account under which it speaks.
    Q_PROPERTY(FormField* account READ account CONSTANT)
    Q_PROPERTY(QString accountName READ accountName NOTIFY accountChanged)
    /// What there is to choose from, and which of them is chosen: -1 for none.
    Q_PROPERTY(QStringList accountOptions READ accountOptions NOTIFY accountChanged)
    Q_PROPERTY(int accountIndex READ accountIndex NOTIFY accountChanged)

    /// How it is doing, each with "icon", "label" and "isLit".
    Q_PROPERTY(QVariantList marks READ marks NOTIFY marksChanged)
    Q_PROPERTY(QString summonNote READ summonNote NOTIFY marksChanged)

public:
    BotEditor(const BotAccounts& accounts, const SummonSettings& summon, QObject* parent);

    const QString& id() const { return id_; }
    void setId(const QString& id);
    bool isEnabled() const { return isEnabled_; }
    bool canBeSummoned() const { return isEnabled_ && allowsSummon_; }
    bool isDefault() const { return isDefault_; }
    void setDefault(bool isDefault);
    FormField* rooms() { return &rooms_; }
    FormField* aliases() { return &aliases_; }
    FormField* persona() { return &persona_; }
    NumberSection* limits() { return &limits_; }

    FormField* account() { return &account_; }
    std::optional<qint64> accountId() const;
    QString accountName() const;
    QStringList accountOptions() const;
    int accountIndex() const;
    Q_INVOKABLE void chooseAccount(int index);

    QVariantList marks() const;
    QString summonNote() const;

    void read(const Json& record);
    Json written() const;

signals:
    void switched();
    void edited();
    void accountChanged();
    void marksChanged();
    void becameDefault();

private:
    const BotAccounts& accounts_;
    const SummonSettings& summon_;
    Json record_ = Json::object();
    QString id_;
    bool isEnabled_ = false;
    bool joinsEmptyRooms_ = true;
    bool allowsSummon_ = false;
    bool isDefault_ = false;
    bool occupiesSlot_ = false;
    FormField account_;
    FormField rooms_;
    FormField aliases_;
    FormField persona_;
    NumberSection limits_{
        {"reply_cooldown_sec", "冷却秒数", "", 8, 0, false},
        {"hourly_quota", "每小时配额", "0 表示不限", 60, 0, false},
        {"conversation_window_sec", "免 @ 对话窗口（秒）",
         "0 表示关闭，始终需要 @ 才触发。开启后机器人回复过一次，这段时间内房间里说话不用再 @ "
         "也会继续对话；冷却与配额仍照常生效。",
         0, 0, true},
        {"history_messages", "上下文条数", "", 12, 1, false},
        {"max_reply_runes", "回复字符上限", "", 60, 1, false}};
};
