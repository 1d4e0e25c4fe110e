#pragma once

#include "app/voice_chat/voice_messages.h"

#include <QAbstractListModel>
#include <QQmlEngine>

/// The people of a call as the panel shows them.
class VoiceMemberRows : public QAbstractListModel {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Given by VoicePanel")

public:
    struct Row {
        VoiceMember member;
        /// As VoiceCallService::connectionState says it.
        QString connectionState;
    };
    enum Role { NameRole = Qt::UserRole, AvatarRole, StateRole, IsConnectedRole };

    using QAbstractListModel::QAbstractListModel;

    /// Who stays keeps his row on the screen.
    void set(std::vector<Row> rows);

    int rowCount(const QModelIndex& parent = {}) const override {
        return parent.isValid() ? 0 : int(rows_.size());
    }
    QVariant data(const QModelIndex& index, int role) const override;
    QHash<int, QByteArray> roleNames() const override;

private:
    std::vector<Row> rows_;
};
