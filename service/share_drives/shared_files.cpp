/*
 * Holds the one list of shared files, finds entries in it and builds their play addresses. The
 * list is made at first use and does not change afterwards, so references and pointers into it
 * stay valid while the program runs.
 */
#include "service/share_drives/shared_files.h"

#include <QDateTime>

const QList<SharedFile>& sharedFiles() {
    static const QList<SharedFile> files = [] {
        constexpr int series = 2;
        // The size of 0 is what makes the series a folder, so a file needs a size above 0.
        QList<SharedFile> all{{1, 0, QStringLiteral("湖边的夜晚.2023.1080p.mkv"), 2'362'232'013},
                              {series, 0, QStringLiteral("雪国特快 全12集"), 0},
                              {3, 0, QStringLiteral("看前必读.txt"), 812}};
        // The episodes get the ids 101 to 112 and lie in folder 2. Their sizes grow evenly; the
        // first has 734003200 + 9000000 = 743003200 bytes.
        for (int episode = 1; episode <= 12; ++episode)
            all.append({100 + episode, series, QStringLiteral("雪国特快 第%1集.mp4").arg(episode),
                        qint64(734'003'200) + episode * 9'000'000});
        return all;
    }();
    return files;
}

QList<SharedFile> sharedFilesIn(int folder) {
    QList<SharedFile> inside;
    // Only what lies directly in the folder; an unknown folder gives an empty list.
    for (const SharedFile& file : sharedFiles())
        if (file.folder == folder)
            inside.append(file);
    return inside;
}

const SharedFile* findSharedFile(int id) {
    for (const SharedFile& file : sharedFiles())
        if (file.id == id)
            return &file;
    return nullptr;
}

QString sharedFileAddress(const Request& request, int id, const QString& quality) {
    // The time of giving is part of the address, because ShareDrives::file compares it with the
    // last expiry. The id is not checked here.
    const QString address = QStringLiteral("%1/shared-files/%2?given=%3")
                                .arg(originOf(request))
                                .arg(id)
                                .arg(QDateTime::currentMSecsSinceEpoch());
    return quality.isEmpty() ? address : address + "&quality=" + quality;
}
