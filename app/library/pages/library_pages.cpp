#include "app/library/pages/library_pages.h"

#include "app/core/notices.h"
#include "app/library/library_openers.h"
#include "app/room/lobby/room_entry.h"

namespace {

Task<> openRoomLibraryItem(AppContext& context, LibraryItem item, Json) {
    QString code = item.text("roomCode").trimmed();
    if (code.isEmpty())
        code = item.videoUrl().remove(QStringLiteral("room://")).trimmed();
    if (code.isEmpty())
        context.get<Notices>().showWarningToast(QStringLiteral("房间记录缺少房间码"));
    else
        co_await joinRoomByCode(context, code);
}

} // namespace

void addLibraryPages(AppContext& context) {
    const PagesOf pages(context.get<Navigator>(), "Kivora/LibraryPages");
    pages.add("FavoritesPage", "FavoritesPageView");
    pages.add("WatchHistoryPage", "WatchHistoryPageView");
    pages.add("ViewingArchivePage", "ViewingArchivePageView");
    pages.add("VideoDetailPage", "VideoDetailPageView");
    context.get<LibraryOpeners>().add(QStringLiteral("room"), openRoomLibraryItem);
}
