#pragma once

#include "app/chat/chat_timeline.h"

#include <QAbstractListModel>
#include <QSet>

/// What a row of a chat list shows; ChatTimelineList draws it.
struct ChatRow {
    Q_GADGET
    QML_VALUE_TYPE(chatRow)
    Q_PROPERTY(bool isMessage MEMBER isMessage CONSTANT)
    Q_PROPERTY(bool isActivity MEMBER isActivity CONSTANT)
    /// The time of a separator, or what a group of activities comes to.
    Q_PROPERTY(QString text MEMBER text CONSTANT)
    Q_PROPERTY(QString iconName MEMBER iconName CONSTANT)
    Q_PROPERTY(int activityCount MEMBER activityCount CONSTANT)
    Q_PROPERTY(bool isExpanded MEMBER isExpanded CONSTANT)
    /// Of an expanded group: each activity, and when it was.
    Q_PROPERTY(QStringList activities MEMBER activities CONSTANT)
    Q_PROPERTY(QStringList activityTimes MEMBER activityTimes CONSTANT)
    Q_PROPERTY(ChatMessage message READ messageValue CONSTANT)
    Q_PROPERTY(bool isOwn MEMBER isOwn CONSTANT)
    Q_PROPERTY(QString avatarUrl MEMBER avatarUrl CONSTANT)
    Q_PROPERTY(bool firstOfRun MEMBER firstOfRun CONSTANT)
    Q_PROPERTY(bool lastOfRun MEMBER lastOfRun CONSTANT)

public:
    bool isMessage = false;
    bool isActivity = false;
    QString text;
    QString iconName;
    int activityCount = 0;
    bool isExpanded = false;
    QStringList activities;
    QStringList activityTimes;
    ChatMessagePtr message;
    bool isOwn = false;
    QString avatarUrl;
    bool firstOfRun = true;
    bool lastOfRun = true;

    ChatMessage messageValue() const { return message ? *message : ChatMessage(); }
};

class Clock;

/// What a chat knows of those who speak in it.
struct ChatPeople {
    std::function<bool(const ChatMessage&)> isOwn;
    std::function<QString(const ChatMessage&)> avatarUrl;
};

/// The messages of one chat as rows, the newest first: lists grow upwards from their end. A message that
/// comes touches the newest rows only, and a history that is merged in leaves every row in place that it
/// does not change, so a list keeps the place of reading.
class ChatTimelineModel : public QAbstractListModel {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Owned by a chat")
    Q_PROPERTY(int count READ count NOTIFY countChanged)

public:
    ChatTimelineModel(ChatPeople people, Clock& clock);

    void append(ChatMessagePtr message);
    void mergeHistory(const ChatMessages& history);
    /// These and no others, in this order.
    void replaceBy(ChatMessages messages);
    void setShowsSystemMessages(bool shows);
    /// More is known of the people.
    void refresh();
    Q_INVOKABLE void toggleExpanded(int row);
    Q_INVOKABLE ChatRow rowAt(int row) const { return describe(rows_[count() - 1 - row]); }

    const ChatMessages& messages() const { return messages_; }
    int count() const { return int(rows_.size()); }
    int rowCount(const QModelIndex& parent = {}) const override { return parent.isValid() ? 0 : count(); }
    QVariant data(const QModelIndex& index, int role) const override;
    QHash<int, QByteArray> roleNames() const override { return {{Qt::UserRole, "row"}}; }

signals:
    void countChanged();

private:
    ChatRow describe(const ChatTimelineItem& item) const;
    void rebuild();
    /// Turns the rows into these ones, by key.
    void become(std::vector<ChatTimelineItem> rows);
    void changed(qsizetype place);
    void insert(qsizetype place, std::vector<ChatTimelineItem> rows);
    void remove(qsizetype from, qsizetype to);

    ChatPeople people_;
    Clock& clock_;
    ChatMessages messages_;
    bool showsSystemMessages_ = true;
    /// Oldest first, as they are built.
    std::vector<ChatTimelineItem> rows_;
    ChatTimelineWalk walk_;
    QSet<QString> expanded_;
    QDate day_;
};
