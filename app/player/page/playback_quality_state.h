#pragma once

#include <QQmlEngine>

/// The qualities that a person may choose for the episode that plays. A room's controller owns one and keeps
/// it up to date; the player shows it.
class PlaybackQualityState : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Owned by whoever looks after the quality")
    Q_PROPERTY(bool hasSource READ hasSource NOTIFY changed)
    /// A quality's id, or "follow" for the room's.
    Q_PROPERTY(QString choice READ choice NOTIFY changed)
    Q_PROPERTY(QString currentResolution READ currentResolution NOTIFY changed)
    Q_PROPERTY(QStringList offered READ offered NOTIFY changed)
    /// What there is to choose from: the room's, the offered ones, and the person's own choice in any case.
    Q_PROPERTY(QStringList options READ options NOTIFY changed)
    Q_PROPERTY(bool isLoading READ isLoading NOTIFY changed)
    Q_PROPERTY(QString error READ error NOTIFY changed)

public:
    struct Value {
        bool hasSource = false;
        QString choice = QStringLiteral("follow");
        QString currentResolution;
        QStringList offered;
        bool isLoading = false;
        QString error;

        bool operator==(const Value&) const = default;
    };

    const Value& value() const { return value_; }
    void setValue(Value value) {
        if (value == value_)
            return;
        value_ = std::move(value);
        emit changed();
    }

    bool hasSource() const { return value_.hasSource; }
    const QString& choice() const { return value_.choice; }
    const QString& currentResolution() const { return value_.currentResolution; }
    const QStringList& offered() const { return value_.offered; }
    bool isLoading() const { return value_.isLoading; }
    const QString& error() const { return value_.error; }
    QStringList options() const {
        QStringList options =
            QStringList{QStringLiteral("follow")} + value_.offered + QStringList{value_.choice};
        options.removeDuplicates();
        return options;
    }

signals:
    void changed();

private:
    Value value_;
};
