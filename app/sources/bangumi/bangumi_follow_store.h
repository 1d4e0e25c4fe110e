#pragma once

#include "platform/preferences/preferences.h"

#include <QMap>

/// What a person marked a title as. The names are those of the stored record.
class BangumiFollowStatus {
    Q_GADGET

public:
    enum Value { watching, watched, dropped };
    Q_ENUM(Value)

    /// None for a text that names none.
    static std::optional<Value> named(const QString& name);
};

/// The marks that a person set on titles. They belong to this device, whoever is signed in. App-wide.
class BangumiFollowStore : public QObject {
    Q_OBJECT

public:
    using Status = std::optional<BangumiFollowStatus::Value>;

    explicit BangumiFollowStore(Preferences& preferences);

    Status statusOf(qint64 subjectId) const;
    /// None takes the mark away.
    void setStatus(qint64 subjectId, Status status);

signals:
    void changed();

private:
    void load();
    void save();

    Preferences& preferences_;
    QMap<qint64, BangumiFollowStatus::Value> statuses_;
};
