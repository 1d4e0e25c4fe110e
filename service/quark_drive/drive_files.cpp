/*
 * Builds a cloud drive in memory and answers questions about it. All entries lie in one list,
 * files_, and are known elsewhere by their index: places_ leads from an id to it, children_ from a
 * folder's id to those of its contents. Entries are appended through add, which keeps the three in
 * step, and none is removed, so an index stays valid. References and pointers into files_ do not:
 * the next add may move the list's storage.
 */
#include "service/quark_drive/drive_files.h"

#include <QDateTime>

#include <algorithm>

namespace {

constexpr qint64 megabyte = 1024 * 1024;
// Best first; qualitiesOf relies on this order.
const QStringList qualities{"4k", "2k", "super", "high", "normal", "low"};
// The root has an id but no entry of its own in files_, so find gives nullptr for it while in
// lists its contents.
const QString root = QStringLiteral("0");

/// 32 hexadecimal digits, as the drive has them.
QString idOf(qsizetype number) { return QStringLiteral("%1").arg(0xd21e0000 + number, 32, 16, QChar('0')); }

// Two of the same kind are ordered by name, otherwise the folder comes first.
bool isBefore(const DriveFiles::File& one, const DriveFiles::File& other) {
    return one.isFolder == other.isFolder ? one.name < other.name : one.isFolder;
}

int widthOf(const QString& quality) {
    static const QHash<QString, int> widths{{"4k", 3840}, {"2k", 2560}, {"super", 1920}, {"high", 1280}};
    // "normal", "low" and an empty quality all end up at 854.
    return widths.value(quality, 854);
}

} // namespace

QStringList qualitiesOf(const DriveFiles::File& file) {
    // For "super" this gives super, high, normal and low. What has no quality, such as a folder or
    // a subtitle, gives an empty list.
    return file.quality.isEmpty() ? QStringList() : qualities.mid(qualities.indexOf(file.quality));
}

DriveFiles::DriveFiles() {
    const QString films = addFolder(root, "Top10、高分电影合集【国英双语】4K");
    const QString lake = addFolder(films, "湖上的夜晚 (2023) 2160p HDR 杜比视界 45.2GB");
    addVideo(lake, "湖上的夜晚.2023.2160p.REMUX.国语.Atmos.H.265.mkv", "dusk", "4k", 112);
    addVideo(lake, "湖上的夜晚.2023.1080p.WEB-DL.国语.H.264.mkv", "dusk", "super", 112);
    add(lake, "湖上的夜晚.2023.简体中文.srt").size = 48 * 1024;
    add(lake, "海报.jpg").cover = "dusk";
    addVideo(films, "沙漠列车.2019.1080p.BluRay.x264.mkv", "desert", "super", 131);
    addVideo(films, "最后一班轮渡 2021 4K.mp4", "sea", "4k", 124);

    struct Title {
        const char* folder;
        const char* cover;
        const char* quality;
    };
    for (const auto& [name, cover, quality] :
         std::initializer_list<Title>{{"沙丘来信 (2018) 1080P 国语", "desert", "super"},
                                      {"城市夜航 2021 4K HDR", "city", "4k"},
                                      {"第七次涨潮 (2016) 蓝光 18.4GB", "sea", "super"},
                                      {"雪线以上 2020 1080P", "snow", "super"},
                                      {"霓虹之下 (2022) 4K 杜比视界", "neon", "4k"},
                                      {"森林来客", "forest", "high"}}) {
        const QString folder = addFolder(films, QString::fromUtf8(name));
        // The film is named after the part of the folder's name before the first space; "森林来客" has
        // none and is taken whole.
        addVideo(folder, QString::fromUtf8(name).section(' ', 0, 0) + ".mkv", cover, quality, 105);
    }

    const QString series = addFolder(root, "剧集");
    const QString train = addFolder(series, "雪国特快 全12集 1080P 国语");
    for (int number = 1; number <= 12; ++number) {
        // Two digits keep the order by name the same as the order of episodes; without the zero,
        // 10 would come before 2.
        const QString name = QStringLiteral("雪国特快.S01E%1.1080p.WEB-DL").arg(number, 2, 10, QChar('0'));
        // The fifth episode is not to be had in "super", so the best quality changes within the
        // series.
        File& episode = addVideo(train, name + ".mp4", "snow", number == 5 ? "high" : "super", 45);
        // Of 45 minutes, the first two episodes are played up to minute 44, the third up to minute
        // 9 and the rest not at all. The times of playing are 14, 13 and 12 hours ago, so the
        // third is the latest. Both fields are set before the subtitle is added, since that add
        // may leave the reference dangling.
        episode.playedSeconds = number < 3 ? 44 * 60 : number == 3 ? 9 * 60 : 0;
        episode.playedAt = number <= 3 ? QDateTime::currentMSecsSinceEpoch() - (15 - number) * 3'600'000 : 0;
        add(train, name + ".chs.ass").size = 61 * 1024;
    }
    const QString detective = addFolder(series, "霓虹侦探 1-2季 全集 1080P");
    for (int season = 1; season <= 2; ++season) {
        const QString folder = addFolder(detective, QStringLiteral("第%1季").arg(season));
        for (int number = 1; number <= 4; ++number) {
            const QString name = QStringLiteral("霓虹侦探 第%1季 第%2集.mkv").arg(season).arg(number);
            File& episode = addVideo(folder, name, "neon", "super", 52);
            // Only the first episode of the first season has been played, 51 of its 52 minutes, 50
            // hours ago.
            if (season > 1 || number > 1)
                continue;
            episode.playedSeconds = 51 * 60;
            episode.playedAt = QDateTime::currentMSecsSinceEpoch() - qint64(50) * 3'600'000;
        }
    }

    const QString photos = addFolder(root, "旅行照片");
    for (const char* cover : {"city", "sea", "forest", "desert", "snow", "neon", "dusk"})
        add(photos, QStringLiteral("旅行 %1.jpg").arg(QLatin1String(cover))).cover = cover;
    // As phones take them.
    add(photos, "IMG_0412.HEIC").cover = "forest";

    const QString many = addFolder(root, "五千集");
    for (int number = 1; number <= 5000; ++number)
        addVideo(many, QStringLiteral("长篇 第%1集.mp4").arg(number, 4, 10, QChar('0')), "forest", "high",
                 24);

    addVideo(root, "听见森林.2018.1080p.mp4", "forest", "super", 92);
    add(root, "听见森林.2018.zh.srt").size = 52 * 1024;
    add(root, "字体.zip").size = 18 * megabyte;
}

// The reference given back holds only until the next add. Callers set what differs from the
// defaults through it at once.
DriveFiles::File& DriveFiles::add(const QString& parent, const QString& name) {
    const qsizetype place = files_.size();
    files_.append({.fid = idOf(place), .parent = parent, .name = name, .size = 3 * megabyte});
    // Days repeat after every hundred entries: entry 105 gets 5 days after 2 November, as entry 5
    // does. Sorting by time therefore meets many equal values.
    files_.last().updatedAt =
        QDateTime(QDate(2025, 11, 2), QTime(20, 0)).addDays(place % 100).toMSecsSinceEpoch();
    places_.insert(files_.last().fid, place);
    children_[parent].append(place);
    return files_.last();
}

DriveFiles::File& DriveFiles::addVideo(const QString& parent, const QString& name, const char* cover,
                                       const char* quality, int minutes) {
    File& video = add(parent, name);
    video.cover = cover;
    video.quality = quality;
    // A duration above 0 is what makes an entry a video for videos and entry.
    video.duration = minutes * 60;
    // A 4k film counts 400 megabytes a minute, others 25: 112 minutes make 44800 megabytes in 4k
    // and 2800 otherwise.
    video.size = minutes * (video.quality == QLatin1String("4k") ? 400 : 25) * megabyte;
    return video;
}

QString DriveFiles::addFolder(const QString& parent, const QString& name) {
    File& folder = add(parent, name);
    folder.isFolder = true;
    folder.size = 0;
    return folder.fid;
}

// The id must exist, as find's result is used unchecked; a caller has to look it up first. Folders
// are copied depth first, each copy being the parent of the copies of its contents.
QString DriveFiles::copy(const QString& fid, const QString& folder) {
    // Taken by value, because the add below may move files_ and leave a pointer from find
    // dangling.
    const File original = *find(fid);
    const QList<File> inside = in(fid);
    File& copied = add(folder, original.name);
    const QString id = copied.fid;
    // This also overwrites the new id and parent that add has set, so both are put back. The time,
    // size and played position stay those of the original.
    copied = original;
    copied.fid = id;
    copied.parent = folder;
    for (const File& file : inside)
        copy(file.fid, id);
    return id;
}

const DriveFiles::File* DriveFiles::find(const QString& fid) const {
    const auto place = places_.constFind(fid);
    return place == places_.cend() ? nullptr : &files_[*place];
}

QList<DriveFiles::File> DriveFiles::in(const QString& folder) const {
    QList<File> found;
    // An unknown folder gives an empty list, not an error.
    for (const qsizetype place : children_.value(folder))
        found.append(files_[place]);
    std::sort(found.begin(), found.end(), isBefore);
    return found;
}

QList<DriveFiles::File> DriveFiles::search(const QString& text) const {
    QList<File> found;
    // Goes through the whole drive, folders included; an empty text matches everything.
    for (const File& file : files_)
        if (file.name.contains(text, Qt::CaseInsensitive))
            found.append(file);
    std::stable_sort(found.begin(), found.end(), isBefore);
    return found;
}

QList<DriveFiles::File> DriveFiles::videos() const {
    QList<File> found;
    for (const File& file : files_)
        if (file.duration > 0)
            found.append(file);
    return found;
}

// Fields that do not apply are left out instead of being sent empty: only folders have
// include_items, only videos a duration and only played files last_play_info.
QJsonObject DriveFiles::entry(const File& file, const QString& origin) const {
    QJsonObject entry{{"fid", file.fid},         {"file_name", file.name},
                      {"pdir_fid", file.parent}, {"dir", file.isFolder},
                      {"file", !file.isFolder},  {"file_type", file.isFolder ? 0 : 1},
                      {"size", file.size},       {"updated_at", file.updatedAt}};
    if (file.isFolder)
        entry["include_items"] = children_.value(file.fid).size();
    if (!file.cover.isEmpty())
        entry["big_thumbnail"] = origin + "/media/cover-" + file.cover + ".jpg";
    if (file.duration > 0) {
        entry["category"] = 1;
        entry["obj_category"] = "video";
        entry["format_type"] = "video/mp4";
        entry["duration"] = file.duration;
        entry["video_max_resolution"] = file.quality;
        entry["video_width"] = widthOf(file.quality);
        entry["dolby_vision"] = file.name.contains("REMUX");
    }
    if (file.playedSeconds > 0)
        entry["last_play_info"] =
            QJsonObject{{"time", file.playedSeconds}, {"record_timestamp", file.playedAt}};
    return entry;
}
