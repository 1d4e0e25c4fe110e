#pragma once

#include <QAbstractListModel>
#include <QQmlEngine>
#include <QVariantAnimation>

#include <memory>

/// One emoji on its way up over the player.
class FloatingReaction : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Added to FloatingReactions")
    Q_PROPERTY(QString emoji READ emoji CONSTANT)
    Q_PROPERTY(double startX READ startX CONSTANT)
    Q_PROPERTY(double sway READ sway CONSTANT)
    /// From 0 to 1.
    Q_PROPERTY(double progress READ progress NOTIFY progressChanged)

public:
    FloatingReaction(QString emoji, double startX, double sway, int milliseconds);

    const QString& emoji() const { return emoji_; }
    double startX() const { return startX_; }
    double sway() const { return sway_; }
    double progress() const { return way_.currentValue().toDouble(); }

signals:
    void progressChanged();
    void finished();

private:
    QString emoji_;
    double startX_;
    double sway_;
    QVariantAnimation way_;
};

/// The emojis in the air, oldest first: a room page owns them, FloatingReactionLayer draws them. With 20 of
/// them there, further ones are dropped; one that has arrived goes by itself.
class FloatingReactions : public QAbstractListModel {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(int count READ count NOTIFY countChanged)

public:
    using QAbstractListModel::QAbstractListModel;

    /// startX and sway are in pixels; false when there were too many.
    Q_INVOKABLE bool add(const QString& emoji, double startX, double sway, int milliseconds);

    int count() const { return int(reactions_.size()); }
    int rowCount(const QModelIndex& parent = {}) const override { return parent.isValid() ? 0 : count(); }
    QVariant data(const QModelIndex& index, int role) const override;
    QHash<int, QByteArray> roleNames() const override { return {{Qt::UserRole, "reaction"}}; }

signals:
    void countChanged();

private:
    void remove(FloatingReaction* reaction);

    std::vector<std::unique_ptr<FloatingReaction>> reactions_;
};
