#include "app/sources/netdisk/share_folders.h"

#include "platform/async/failure.h"

#include <QSet>

Task<> walkShareFolders(QObject&, QString outermost, QString tooLarge, ReadShareFolder read) {
    constexpr int mostFolders = 2000;
    QStringList pending{outermost};
    QSet<QString> seen;
    while (!pending.isEmpty()) {
        const QString folder = pending.takeLast();
        if (seen.contains(folder))
            continue;
        if (seen.size() == mostFolders)
            throw Failure(tooLarge);
        seen.insert(folder);
        const Task<QStringList> reading = read(folder);
        const QStringList inner = co_await reading;
        pending += inner;
    }
}
