/*
 * Looks up a room's personal files in the signed-in drive until one is found, and fails when all
 * those tried are refused. A room without such files passes unasked.
 */
#include "app/sources/quark/room_files.h"

#include "app/sources/quark/quark_failure.h"

#include <QUrl>

Task<> mustOwnRoomFiles(QuarkDriveClient& drive, QStringList sources) {
    static const QString personal = QStringLiteral("quark://personal/");
    // The first one tells, unless it was deleted.
    constexpr int enough = 10;
    const QStringList files = sources.filter(personal).mid(0, enough);
    for (const QString& source : files) {
        const QString file = source.mid(personal.size()).section('?', 0, 0);
        try {
            co_await drive.fileInfo(QUrl::fromPercentEncoding(file.toUtf8()));
            co_return;
        } catch (const QuarkFailure& failure) {
            // Only a refusal speaks about the file; other failures say nothing of its owner and go
            // to the caller.
            if (failure.kind() != QuarkFailure::Kind::refused)
                throw;
        }
    }
    if (!files.isEmpty())
        throw Failure(QStringLiteral(
            "这个房间里的视频来自另一个夸克账号，追加后它们会无法播放。请换回那个账号，或另建一个房间"));
}
