#include "app/sources/quark/pieces/quark_folder_facts.h"

#include "app/sources/quark/drive_texts.h"
#include "app/sources/quark/quark_drive_client.h"
#include "app/sources/quark/release_names.h"

QuarkFolderFacts::QuarkFolderFacts() {
    connect(this, &QuarkFolderFacts::folderChanged, this, [this] {
        if (isOpen_)
            read();
    });
}

Task<> QuarkFolderFacts::read() {
    isOpen_ = true;
    stats_ = {};
    state_ = State::pending;
    emit changed();
    const QString folder = folder_.fid();
    if (folder.isEmpty())
        co_return;
    QuarkFolderStats stats;
    State state = State::known;
    try {
        stats = co_await app<QuarkDriveClient>().folderStats().get(folder);
    } catch (const Failure&) {
        state = State::failed;
    }
    if (folder != folder_.fid())
        co_return;
    stats_ = stats;
    state_ = state;
    emit changed();
}

QString QuarkFolderFacts::status() const {
    if (state_ == State::pending)
        return QStringLiteral("正在读取…");
    return state_ == State::failed ? QStringLiteral("加载失败，点开查看") : stats_.summary();
}

QString QuarkFolderFacts::lastWatched() const {
    const QString last = stats_.lastWatched();
    return last.isEmpty() ? QString() : QStringLiteral("看到 ") + last.section(' ', -1);
}

QString QuarkFolderFacts::badge() const {
    const QString count = folder_.countLabel();
    const bool areVersions =
        stats_.videoCount >= 2 && stats_.videoCount <= 6 && !parseSeasonEpisode(stats_.cover.name()).episode;
    return count.isEmpty() && areVersions ? QStringLiteral("%1 个版本").arg(stats_.videoCount) : count;
}

QString QuarkFolderFacts::tags() const {
    const ParsedMediaTitle parsed = parseMediaTitle(folder_.name());
    QStringList facts{parsed.year ? QString::number(*parsed.year) : QString()};
    for (const QString& tag : parsed.tags)
        if (tag != badge())
            facts.append(tag);
    return joinFacts(facts + QStringList{parsed.sizeLabel});
}
