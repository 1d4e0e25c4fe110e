#include "app/sources/quark/quark_shares.h"

#include "platform/text/log.h"

namespace {

using Kind = QuarkFailure::Kind;

const QString saveFolderName = QStringLiteral("kivora");
constexpr qint64 folderIsGone = 41013;
constexpr qint64 driveIsFull = 32003;
constexpr int pageSize = 200;

QuarkFailure wrapped(const QuarkFailure& failure, const QString& what) {
    return QuarkFailure(failure.kind(), what + failure.message(), failure.code());
}

/// An entry of the share as `QuarkShareContents` has it.
Json shareItem(Json entry, const QString& shareId, const QStringList& path) {
    entry["folder_path"] = path.join('/');
    entry["shareId"] = shareId;
    entry["fileToken"] = textAt(entry, "share_fid_token", textAt(entry, "ftoken"));
    return entry;
}

void addTo(QuarkShareContents& contents, const Json& item) {
    // Smaller ones are previews and advertisements.
    constexpr qint64 smallestVideo = 5 * 1024 * 1024;
    if (isShareVideo(item)) {
        if (intAt(item, "size") >= smallestVideo)
            contents.videos.push_back(QuarkShareFileRecord::fromEntry(item));
    } else if (isShareSubtitle(item)) {
        contents.subtitles.push_back(QuarkShareFileRecord::fromEntry(item));
    }
    contents.items.push_back(item);
}

} // namespace

QuarkShares::QuarkShares(QuarkSession& session, QuarkFiles& files, QuarkPlayback& playback, Clock& clock)
    : session_(session)
    , files_(files)
    , playback_(playback)
    , clock_(clock) {
    connect(&session, &QuarkSession::accountChanged, this, [this] {
        tokens_.clear();
        folders_.clear();
    });
}

Task<QString> QuarkShares::tokenOf(QString shareId, QString passcode) {
    const auto known = tokens_.constFind(shareId);
    if (known != tokens_.cend() && !known->text.isEmpty() &&
        (passcode.isEmpty() || passcode == known->passcode))
        co_return known->text;
    if (passcode.isEmpty() && known != tokens_.cend())
        passcode = known->passcode;
    const Json wanted{{"pwd_id", shareId}, {"passcode", passcode}};
    const Json answer = co_await session_.postJson("share/sharepage/token", wanted);
    const QString token = textAt(dataOf(answer), "stoken");
    if (token.isEmpty())
        throw QuarkFailure(Kind::refused, QStringLiteral("分享无法打开"));
    tokens_.insert(shareId, {token, passcode});
    co_return token;
}

Task<Json> QuarkShares::askWithToken(QString shareId, std::function<Task<Json>(QString)> question) {
    const QString token = co_await tokenOf(shareId);
    const Json answer = co_await question(token);
    const qint64 code = intAt(answer, "code");
    if (code == 0 || code == folderIsGone || code == driveIsFull)
        co_return answer;
    tokens_[shareId].text.clear();
    const QString renewed = co_await tokenOf(shareId);
    const Json second = co_await question(renewed);
    co_return second;
}

Task<std::vector<Json>> QuarkShares::listFolder(QString shareId, QString folderId) {
    std::vector<Json> entries;
    for (int page = 1;; ++page) {
        const std::function<Task<Json>(QString)> question = [this, shareId, folderId, page](QString token) {
            const FormFields query{{"pwd_id", shareId},
                                   {"stoken", token},
                                   {"pdir_fid", folderId},
                                   {"force", "0"},
                                   {"_page", QString::number(page)},
                                   {"_size", QString::number(pageSize)},
                                   {"_sort", "file_type:asc,file_name:asc"}};
            return session_.getJson("share/sharepage/detail", query);
        };
        const Json answer = co_await askWithToken(shareId, question);
        const Json& list = listAt(dataOf(answer), "list");
        entries.insert(entries.end(), list.begin(), list.end());
        if (list.empty() || page * pageSize >= intAt(valueAt(answer, "metadata"), "_total"))
            break;
    }
    co_return entries;
}

Task<QuarkShareContents> QuarkShares::shareContents(QString link, QString passcode) {
    const std::optional<QuarkShareRef> share =
        parseQuarkShareLink(session_.hosts().linkOrigins(), link, passcode);
    if (!share)
        throw QuarkFailure(Kind::refused, QStringLiteral("这不是夸克云盘的分享链接"));
    co_await tokenOf(share->shareId, share->passcode);

    struct Folder {
        QString id;
        QStringList path;
    };
    QuarkShareContents contents;
    QSet<QString> visited;
    std::vector<Folder> waiting;
    waiting.push_back({share->folderId, {}});
    while (!waiting.empty()) {
        const Folder folder = waiting.back();
        waiting.pop_back();
        if (visited.contains(folder.id))
            continue;
        visited.insert(folder.id);
        const std::vector<Json> entries = co_await listFolder(share->shareId, folder.id);
        std::vector<Folder> inside;
        for (const Json& entry : entries) {
            if (!entry.is_object())
                continue;
            addTo(contents, shareItem(entry, share->shareId, folder.path));
            if (isFolderEntry(entry))
                inside.push_back({quarkFileId(entry), folder.path + QStringList{quarkFileName(entry)}});
        }
        waiting.insert(waiting.end(), inside.rbegin(), inside.rend());
    }
    const auto matching = [contents] { return withMatchedSubtitles(contents); };
    QuarkShareContents matched = co_await inBackground(matching);
    co_return matched;
}

Task<QString> QuarkShares::folderForPath(QString path) {
    QStringList names{saveFolderName};
    if (const QString below = normalizeDriveRelativePath(path); !below.isEmpty())
        names += below.split('/');
    QString folder("0");
    QString known;
    for (const QString& name : names) {
        known += '/' + name;
        if (const QString id = folders_.value(known); !id.isEmpty()) {
            folder = id;
            continue;
        }
        const std::vector<Json> entries = co_await files_.listFolder(folder, pageSize);
        const auto found = std::find_if(entries.begin(), entries.end(), [&name](const Json& entry) {
            return isQuarkFolder(entry) && quarkFileName(entry) == name;
        });
        if (found != entries.end())
            folder = quarkFileId(*found);
        else
            folder = co_await files_.createFolder(folder, name);
        folders_.insert(known, folder);
    }
    co_return folder;
}

Task<QuarkShares::Saved> QuarkShares::saveShareFile(QuarkShareFileRecord file) {
    Saved saved;
    saved.folderId = co_await folderForPath(file.folderPath);
    try {
        saved.fileId = co_await saveInto(saved.folderId, file);
        co_return saved;
    } catch (const QuarkFailure& failure) {
        if (failure.code() != folderIsGone)
            throw;
    }
    // Somebody has removed a folder that was there before.
    folders_.clear();
    saved.folderId = co_await folderForPath(file.folderPath);
    saved.fileId = co_await saveInto(saved.folderId, file);
    co_return saved;
}

Task<QString> QuarkShares::saveInto(QString folderId, QuarkShareFileRecord file) {
    const std::function<Task<Json>(QString)> question = [this, folderId, file](QString token) {
        const Json wanted{{"fid_list", {file.fid}},  {"fid_token_list", {file.fileToken}},
                          {"to_pdir_fid", folderId}, {"pwd_id", file.shareId},
                          {"stoken", token},         {"pdir_fid", "0"},
                          {"scene", "link"}};
        return session_.postSave("share/sharepage/save", wanted);
    };
    const Json answer = co_await askWithToken(file.shareId, question);
    const QString task = textAt(valueAt(answer, "data"), "task_id");
    if (task.isEmpty())
        throw QuarkFailure(Kind::refused,
                           QStringLiteral("获取转存任务ID失败: ") +
                               textAt(answer, "message", QStringLiteral("未知错误")),
                           intAt(answer, "code"));
    QString copy = co_await copyMadeBy(task);
    co_return copy;
}

Task<QString> QuarkShares::copyMadeBy(QString taskId) {
    bool wasLost = false;
    for (int poll = 0; poll < 50; ++poll) {
        const FormFields query{{"task_id", taskId}, {"retry_index", QString::number(poll)}};
        Json answer;
        try {
            answer = co_await session_.getJson("task", query);
            wasLost = false;
        } catch (const QuarkFailure& failure) {
            // One answer may get lost; the drive goes on saving.
            if (failure.kind() != Kind::unreachable || std::exchange(wasLost, true))
                throw;
        }
        const QString message = textAt(answer, "message", QStringLiteral("未知错误"));
        const qint64 code = intAt(answer, "code");
        if (!wasLost && message != QLatin1String("ok")) {
            if (code == driveIsFull && message.contains(QStringLiteral("capacity limit")))
                throw QuarkFailure(Kind::refused, QStringLiteral("网盘容量不足"), code);
            throw QuarkFailure(Kind::refused,
                               code == folderIsGone ? QStringLiteral("保存目录不存在")
                                                    : QStringLiteral("转存任务失败: ") + message,
                               code);
        }
        const Json& data = valueAt(answer, "data");
        const QStringList copies = textsAt(valueAt(data, "save_as"), "save_as_top_fids");
        if (intAt(data, "status") == 2 && !copies.isEmpty())
            co_return copies.first();
        co_await clock_.wait(milliseconds(600 + 100 * poll));
    }
    throw QuarkFailure(Kind::unreachable, QStringLiteral("转存任务执行超时"));
}

Task<QuarkBatchSaveResult> QuarkShares::saveShareFiles(std::vector<Json> items) {
    QuarkBatchSaveResult result;
    QSet<QString> seen;
    bool isSpread = false;
    Json first;
    QString firstCopy;
    for (const Json& item : items) {
        const QuarkShareFileRecord file = QuarkShareFileRecord::fromEntry(item);
        if (file.fid.isEmpty() || seen.contains(file.fid))
            continue;
        seen.insert(file.fid);
        Saved saved;
        try {
            if (file.fileToken.isEmpty() || file.shareId.isEmpty())
                throw QuarkFailure(Kind::refused, QStringLiteral("分享文件不完整"));
            saved = co_await saveShareFile(file);
        } catch (const QuarkFailure& failure) {
            logLine(QStringLiteral("批量转存失败: fid=%1, error=%2").arg(file.fid, failure.message()));
            ++result.failedCount;
            continue;
        }
        if (++result.savedCount > 1) {
            isSpread = isSpread || saved.folderId != result.folderId;
            continue;
        }
        first = item;
        firstCopy = saved.fileId;
        result.folderId = saved.folderId;
    }
    if (result.savedCount == 0)
        co_return result;
    result.folderPath = saveFolderName;
    if (isSpread) {
        result.folderId = co_await folderForPath({});
    } else if (const QString path = normalizeDriveRelativePath(textAt(first, "folder_path"));
               !path.isEmpty()) {
        result.folderPath += '/' + path;
    }
    if (result.savedCount == 1 && isFolderEntry(first)) {
        const QString name = quarkFileName(first).trimmed();
        result.folderId = firstCopy;
        result.folderPath += '/' + (name.isEmpty() ? QStringLiteral("文件夹") : name);
    }
    result.folderName = result.folderPath.section('/', -1);
    co_return result;
}

Task<bool> QuarkShares::isMissing(QString fileId, QString folderId) {
    for (const QString& folder : {folderId, QStringLiteral("0")}) {
        std::vector<Json> entries;
        try {
            entries = co_await files_.listFolder(folder, pageSize);
        } catch (const QuarkFailure&) {
            co_return false;
        }
        for (const Json& entry : entries)
            if (quarkFileId(entry) == fileId)
                co_return false;
    }
    co_return true;
}

Task<QuarkShares::Playable> QuarkShares::saveShareAndPlay(QuarkShareFileRecord file) {
    Playable playable;
    try {
        for (int attempt = 0;; ++attempt) {
            playable.saved = co_await saveShareFile(file);
            // What was just saved takes a moment to show up.
            co_await clock_.wait(1s);
            const bool missing = co_await isMissing(playable.saved.fileId, playable.saved.folderId);
            if (!missing)
                break;
            if (attempt == 1)
                throw QuarkFailure(Kind::refused, QStringLiteral("转存文件在个人网盘中不存在"));
            folders_.clear();
        }
        playable.play = co_await playback_.getPlayInfo(playable.saved.fileId);
    } catch (const QuarkFailure& failure) {
        throw wrapped(failure, QStringLiteral("转存并获取直链失败: "));
    }
    co_return playable;
}
