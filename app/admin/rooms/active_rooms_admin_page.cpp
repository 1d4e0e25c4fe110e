#include "app/admin/rooms/active_rooms_admin_page.h"

#include "app/core/notices.h"
#include "app/room/making/room_entry.h"
#include "app/room/record/room_api.h"
#include "app/ui/overlays/text_question.h"

void ActiveRoomsAdminPage::load() {
    // Who was there a while ago says nothing about now.
    loading_.reset();
    loading_.run(app<RoomApi>().listActiveRooms(), [this](const Json& active) {
        std::vector<RoomCard> cards = roomCards(context(), active);
        std::ranges::stable_sort(cards, std::greater(), &RoomCard::onlineCount);
        rooms_.show(std::move(cards));
        emit changed();
    });
}

qint64 ActiveRoomsAdminPage::totalOnline() const {
    qint64 total = 0;
    for (const RoomCard& card : rooms_.cards())
        total += card.onlineCount;
    return total;
}

void ActiveRoomsAdminPage::openRoom(int row) {
    const RoomCard& card = rooms_.cards()[size_t(row)];
    if (card.isPublic || card.isOwn)
        joinRoomByCode(context(), card.code);
    else
        explainPrivateRoom(card.name, card.ownerName);
}

Task<> ActiveRoomsAdminPage::explainPrivateRoom(QString name, QString owner) {
    Notices::Question question{
        .title = QStringLiteral("私密房间"),
        .message = QStringLiteral("这是一个私密房间，需要房间码才能加入。\n\n房间名称：%1\n房主：%2")
                       .arg(name, owner),
        .confirmLabel = QStringLiteral("输入房间码")};
    if (co_await app<Notices>().confirm(std::move(question)))
        co_await joinByCode();
}

Task<> ActiveRoomsAdminPage::joinByCode() {
    const auto problem = [](const QString& text) {
        return text.isEmpty() ? QStringLiteral("请输入房间码") : QString();
    };
    TextQuestion question{.title = QStringLiteral("加入房间"),
                          .label = QStringLiteral("房间码"),
                          .hint = QStringLiteral("输入房间码"),
                          .confirmLabel = QStringLiteral("加入"),
                          .characters = Qt::ImhLatinOnly,
                          .problem = problem,
                          .correction = &roomCodeIn};
    const auto code = co_await askForText(app<Navigator>(), std::move(question));
    if (code)
        co_await joinRoomByCode(context(), *code);
}
