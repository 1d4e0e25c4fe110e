/*
 * Turns the members of a call and the states of their connections into rows for QML. A new list
 * either resets the model or, when the people are the same, only refreshes the data of the rows.
 */
#include "app/voice_chat/voice_member_rows.h"

namespace {

QString stateText(const QString& connectionState) {
    if (connectionState == QStringLiteral("connected"))
        return QStringLiteral("通话中");
    if (connectionState == QStringLiteral("failed"))
        return QStringLiteral("连接失败");
    if (connectionState == QStringLiteral("disconnected"))
        return QStringLiteral("连接不稳定");
    // Empty means that there is no connection to this member; what remains, such as "new", counts
    // as connecting.
    return connectionState.isEmpty() ? QStringLiteral("语音中") : QStringLiteral("正在连接");
}

} // namespace

void VoiceMemberRows::set(std::vector<Row> rows) {
    const auto isSame = [](const Row& one, const Row& other) { return one.member.id == other.member.id; };
    // Compares ids in order: from 3, 9 to 3, 9 only the data is refreshed, while 9, 3 or a lone 3
    // resets the model.
    if (!std::equal(rows.begin(), rows.end(), rows_.begin(), rows_.end(), isSame)) {
        beginResetModel();
        rows_ = std::move(rows);
        // Two empty lists fall through both branches, as there would be no last row to name in
        // dataChanged().
        endResetModel();
    } else if (!rows.empty()) {
        rows_ = std::move(rows);
        emit dataChanged(index(0), index(rowCount() - 1));
    }
}

QVariant VoiceMemberRows::data(const QModelIndex& index, int role) const {
    const Row& row = rows_.at(size_t(index.row()));
    switch (role) {
    case NameRole:
        return row.member.username;
    case AvatarRole:
        return row.member.avatarUrl;
    case StateRole:
        return stateText(row.connectionState);
    case IsConnectedRole:
        return row.connectionState == QStringLiteral("connected");
    }
    return {};
}

QHash<int, QByteArray> VoiceMemberRows::roleNames() const {
    return {{NameRole, "name"},
            {AvatarRole, "avatarUrl"},
            {StateRole, "stateText"},
            {IsConnectedRole, "isConnected"}};
}
