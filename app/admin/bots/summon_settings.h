#pragma once

#include "app/admin/bots/number_section.h"
#include "app/ui/lists/steady_rows.h"

#include <QHash>

/// Somebody who may be allowed to call bots.
struct SummonUser {
    Q_GADGET
    QML_VALUE_TYPE(summonUser)
    Q_PROPERTY(qint64 id MEMBER id CONSTANT)
    Q_PROPERTY(QString name MEMBER name CONSTANT)
    Q_PROPERTY(bool isChosen MEMBER isChosen CONSTANT)

public:
    qint64 id = 0;
    QString name;
    bool isChosen = false;

    bool operator==(const SummonUser&) const = default;
};

/// Who may call a bot into a room, and how long it stays there.
class SummonSettings : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Part of the configuration")
    Q_PROPERTY(bool isEnabled MEMBER isEnabled_ NOTIFY rulesChanged)
    /// "allowlist" or "all".
    Q_PROPERTY(QString accessMode MEMBER accessMode_ NOTIFY rulesChanged)
    Q_PROPERTY(QString accessLabel READ accessLabel NOTIFY rulesChanged)
    Q_PROPERTY(QString accessNote READ accessNote NOTIFY rulesChanged)
    /// Those on the allowlist.
    Q_PROPERTY(QAbstractListModel* chosen READ chosen CONSTANT)
    Q_PROPERTY(QAbstractListModel* found READ found CONSTANT)
    /// What the last search was for.
    Q_PROPERTY(QString searchedText READ searchedText NOTIFY searched)
    Q_PROPERTY(NumberSection* stay READ stay CONSTANT)

public:
    SummonSettings();

    bool isEnabled() const { return isEnabled_; }
    bool isForAll() const { return accessMode_ == u"all"; }
    QString accessLabel() const;
    QString accessNote() const;
    QAbstractListModel* chosen() { return &chosen_; }
    QAbstractListModel* found() { return &found_; }
    const QString& searchedText() const { return searchedText_; }
    NumberSection* stay() { return &stay_; }

    /// Puts somebody on the allowlist, or takes them off.
    Q_INVOKABLE void toggle(qint64 userId);
    void showFound(const QString& searchedText, const Json& users);

    void read(const Json& record);
    Json written() const;

signals:
    void rulesChanged();
    void searched();
    void edited();

private:
    void showUsers();

    bool isEnabled_ = false;
    QString accessMode_ = QStringLiteral("allowlist");
    std::vector<qint64> userIds_;
    /// Of all who were ever found: a search for one is no reason to forget the names of others.
    QHash<qint64, QString> names_;
    std::vector<qint64> foundIds_;
    QString searchedText_;
    SteadyRows<SummonUser> chosen_;
    SteadyRows<SummonUser> found_;
    NumberSection stay_{
        {"idle_timeout_sec", "闲置退出秒数", "默认 900 秒", 900, 1, false},
        {"max_duration_sec", "最长驻留秒数", "默认 7200 秒", 7200, 1, false},
        {"empty_timeout_sec", "空房退出秒数", "默认 300 秒", 300, 1, false},
        {"cooldown_sec", "召唤冷却秒数", "0 表示不限", 300, 0, false},
        {"max_public_rooms", "最多公开驻守房间数", "0 表示不限；只限制默认 Bot 的自动驻守。", 0, 0, true}};
};
