#pragma once

#include "app/library/video_sources.h"
#include "app/room/record/room_readers.h"
#include "app/ui/lists/paged_list.h"

class AppContext;

/// What the cards show of a room, ready to be drawn.
class RoomCard {
    Q_GADGET
    QML_ANONYMOUS
    Q_PROPERTY(QString code MEMBER code CONSTANT)
    /// The name without its release tags, and what those said.
    Q_PROPERTY(QString title MEMBER title CONSTANT)
    Q_PROPERTY(QString subtitle MEMBER subtitle CONSTANT)
    Q_PROPERTY(QString name MEMBER name CONSTANT)
    Q_PROPERTY(QString cover MEMBER cover CONSTANT)
    Q_PROPERTY(QString tag MEMBER tag CONSTANT)
    Q_PROPERTY(bool hasTag MEMBER hasTag CONSTANT)
    Q_PROPERTY(QString sourceLabel MEMBER sourceLabel CONSTANT)
    /// Of the source's colours.
    Q_PROPERTY(QString tone MEMBER tone CONSTANT)
    /// "第 3 / 12 集 · 看到 1:15".
    Q_PROPERTY(QString detail MEMBER detail CONSTANT)
    /// "5 人在房间里", or whose room it is and when something last happened.
    Q_PROPERTY(QString status MEMBER status CONSTANT)
    Q_PROPERTY(bool isOnline MEMBER isOnline CONSTANT)
    Q_PROPERTY(bool isPublic MEMBER isPublic CONSTANT)
    Q_PROPERTY(bool isOwn MEMBER isOwn CONSTANT)
    Q_PROPERTY(qint64 onlineCount MEMBER onlineCount CONSTANT)
    /// Three of those who are in the room, as {"name", "picture"}.
    Q_PROPERTY(QVariantList members MEMBER members CONSTANT)
    Q_PROPERTY(QString ownerName MEMBER ownerName CONSTANT)
    Q_PROPERTY(QString ownerPicture MEMBER ownerPicture CONSTANT)
    /// "3/10".
    Q_PROPERTY(QString memberCount MEMBER memberCount CONSTANT)
    /// The record that it was made from.
    Q_PROPERTY(QVariantMap room MEMBER room CONSTANT)

public:
    QString code, title, subtitle, name, cover, tag, sourceLabel, tone, detail, status;
    QString ownerName, ownerPicture, memberCount;
    bool hasTag = false, isOnline = false, isPublic = false, isOwn = false;
    qint64 onlineCount = 0;
    QVariantList members;
    QVariantMap room;
};

RoomCard roomCard(const Json& room, bool isOwn, const QDateTime& now, const VideoSources& sources);
std::vector<RoomCard> roomCards(const AppContext& context, const Json& rooms);

/// "刚刚", "5 分钟前", "昨天 08:05", "7月4日". Empty for what is no date.
QString formatRoomUpdatedAt(const QString& date, const QDateTime& now);

/// Cards in a list model that changes by row, so that a new list moves nothing that stayed.
class RoomCards : public PagedList<RoomCard> {
public:
    explicit RoomCards(QObject* parent)
        : PagedList(
              [this](int) {
                  return readyTask(Page{cards_, true});
              },
              [](const RoomCard& card) { return card.code; }, parent) {}

    void show(std::vector<RoomCard> cards) {
        cards_ = std::move(cards);
        refresh();
    }
    const std::vector<RoomCard>& cards() const { return cards_; }

private:
    std::vector<RoomCard> cards_;
};
