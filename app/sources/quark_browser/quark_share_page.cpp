/*
 * Reads a shared link into contents_, from which the tree gets its rows, and plays or saves what
 * it holds. Rows are addressed by their index in contents_.items. Loading, playing and saving each
 * make sure of a sign-in first and report failures as notices. Playing may need a copy in the
 * person's own drive; copies_ remembers these by the file's id in the share, for videos and
 * subtitles alike, so that a second play does not save the file again.
 */
#include "app/sources/quark_browser/quark_share_page.h"

#include "app/core/notices.h"
#include "app/sources/quark/quark_drive_client.h"
#include "platform/text/log.h"

// The size may come as a number or as text; anything else, or text that is no number, counts as 0
// and gives an empty string. 1610612736 is divided three times and becomes 1.5, hence "1.5GB";
// 536870912 becomes "512MB", as decimals are kept only below 10 and not for plain bytes.
QString formatShareSize(const Json& bytes) {
    double size = bytes.is_string()   ? bytes.get<QString>().toDouble()
                  : bytes.is_number() ? bytes.get<double>()
                                      : 0;
    if (size <= 0)
        return {};
    int unit = 0;
    // Stops at the last unit, so larger sizes just grow in number: 2048 TB stays "2048TB".
    for (; size >= 1024 && unit < 4; ++unit)
        size /= 1024;
    const char* const units[] = {"B", "KB", "MB", "GB", "TB"};
    return QString::number(size, 'f', size < 10 && unit > 0 ? 1 : 0) + QLatin1String(units[unit]);
}

void QuarkSharePage::opened() {
    if (!link_.isEmpty())
        load();
}

// Asks nothing while there is a cookie. Otherwise the person first agrees to the reason and then
// has to finish the login; giving up at either step yields false.
Task<bool> QuarkSharePage::isSignedInFor(QString reason) {
    const QString cookie = co_await app<QuarkDriveClient>().currentCookie();
    if (!cookie.isEmpty())
        co_return true;
    const Notices::Question question{.title = QStringLiteral("需要登录夸克"),
                                     .message = reason,
                                     .confirmLabel = QStringLiteral("去登录"),
                                     .icon = QStringLiteral("login")};
    const bool agrees = co_await app<Notices>().confirm(question);
    if (!agrees)
        co_return false;
    const QVariant answer = co_await app<Navigator>().open("/quark_login");
    co_return answer.toBool();
}

Task<> QuarkSharePage::load() {
    const bool isSignedIn =
        co_await isSignedInFor(QStringLiteral("解析分享链接需要先登录夸克网盘，请先完成登录。"));
    // There is nothing to see without it, and that is no empty share.
    if (!isSignedIn)
        co_return closeRequested();
    isLoading_ = true;
    emit changed();
    // Meant for a share that was read but holds nothing; a failure replaces it. In both cases the
    // notice is shown and the page closes.
    QString problem = QStringLiteral("未找到可用文件");
    try {
        contents_ = co_await app<QuarkDriveClient>().shareContents(link_, passcode_);
    } catch (const Failure& failure) {
        problem = QStringLiteral("解析失败: ") + failure.message();
    }
    isLoading_ = false;
    tree_.show(contents_.items);
    emit changed();
    if (!contents_.items.empty())
        co_return;
    app<Notices>().showSnackBar(problem);
    emit closeRequested();
}

bool QuarkSharePage::hasSubtitle(int item) const {
    return !textAt(contents_.items[size_t(item)], "subtitle").isEmpty();
}

QString QuarkSharePage::sizeOf(int item) const {
    return formatShareSize(valueAt(contents_.items[size_t(item)], "size"));
}

QString QuarkSharePage::iconOf(int item) const {
    static const std::pair<QStringList, const char*> icons[] = {
        {{"mp3", "flac", "wav", "aac", "m4a"}, "audio_file"},
        {{"pdf", "doc", "docx", "txt", "md", "epub"}, "description"}};
    const Json& entry = contents_.items[size_t(item)];
    const QString type = quarkNameExtension(quarkFileName(entry));
    // Videos and subtitles are recognised from the whole entry and come before the table of
    // extensions. What neither covers gets the icon of its kind of file.
    if (isShareVideo(entry))
        return QStringLiteral("movie");
    if (isShareSubtitle(entry))
        return QStringLiteral("subtitles");
    for (const auto& [types, icon] : icons)
        if (types.contains(type))
            return QLatin1String(icon);
    return quarkFileKindIcon(quarkFileName(entry));
}

QString QuarkSharePage::typeOf(int item) const {
    const QString type = quarkNameExtension(quarkFileName(contents_.items[size_t(item)]));
    return type.isEmpty() ? QStringLiteral("文件") : type.toUpper();
}

// Tries three ways in order: a copy made earlier, the file itself under its own id, and a new copy
// saved from the share. Only the last one is remembered, since the second leaves nothing behind in
// the drive.
Task<QuarkShares::Saved> QuarkSharePage::playableCopy(Json item) {
    auto& drive = app<QuarkDriveClient>();
    const QuarkShareFileRecord file = QuarkShareFileRecord::fromEntry(item);
    if (copies_.contains(file.fid))
        co_return copies_[file.fid];
    try {
        // The play info itself is not used. That the call succeeds shows that the file can be
        // played as it is.
        co_await drive.getPlayInfo(file.fid);
        co_return QuarkShares::Saved{file.fid, textAt(item, "pdir_fid")};
    } catch (const Failure&) {
        // Without the share's id and the file's token no copy can be made, so the first failure
        // goes on to playItem, which shows it.
        if (file.shareId.isEmpty() || file.fileToken.isEmpty())
            throw;
    }
    const QuarkShares::Playable copy = co_await drive.saveShareAndPlay(file);
    copies_[file.fid] = copy.saved;
    co_return copy.saved;
}

// Finds the subtitle by the name that the video's entry gives. A missing match or a failure gives
// an empty list and at most a line in the log, so the video still plays without it.
Task<QVariantList> QuarkSharePage::subtitleOf(Json item) {
    const QString name = textAt(item, "subtitle");
    const auto found = std::ranges::find(contents_.subtitles, name, &QuarkShareFileRecord::fileName);
    if (name.isEmpty() || found == contents_.subtitles.end())
        co_return {};
    // Copied out of the list, so that nothing below depends on the iterator across the waits.
    const QuarkShareFileRecord file = *found;
    auto& drive = app<QuarkDriveClient>();
    try {
        if (!copies_.contains(file.fid)) {
            const QuarkShares::Saved saved = co_await drive.saveShareFile(file);
            copies_[file.fid] = saved;
        }
        // Whoever plays the film again has the copy, and maybe not the share.
        const QString copy = copies_[file.fid].fileId;
        const QString url = co_await drive.directDownloadUrl(copy);
        QVariantList subtitles;
        subtitles.append(
            QVariantMap{{"url", url}, {"name", name}, {"fid", copy}, {"type", quarkNameExtension(name)}});
        co_return subtitles;
    } catch (const Failure& failure) {
        logLine(QStringLiteral("获取字幕直链失败: ") + failure.message());
    }
    co_return {};
}

Task<> QuarkSharePage::playItem(Json item) {
    const bool isSignedIn =
        co_await isSignedInFor(QStringLiteral("播放视频需要先登录夸克网盘，请先完成登录。"));
    // Looked at only after the sign-in, because another video may have been started while that was
    // waited for.
    if (!isSignedIn || isLoading_)
        co_return;
    if (quarkFileId(item).isEmpty())
        co_return app<Notices>().showSnackBar(QStringLiteral("缺少文件ID"));
    isLoading_ = true;
    emit changed();
    // Stays empty when something fails, which keeps the video page from being opened at the end.
    QVariantMap arguments;
    try {
        const QVariantList subtitles = co_await subtitleOf(item);
        const QuarkShares::Saved copy = co_await playableCopy(item);
        arguments = {{"fid", copy.fileId}, {"folderId", copy.folderId}, {"subtitles", subtitles}};
    } catch (const Failure& failure) {
        app<Notices>().showSnackBar(QStringLiteral("解析失败: ") + failure.message());
    }
    isLoading_ = false;
    emit changed();
    if (!arguments.isEmpty())
        app<Navigator>().show("QuarkVideoPage", arguments);
}

// An item with a folder_path lies inside a folder that is itself in the list; taking both would
// save it twice. Items without an id are left out too.
std::vector<Json> QuarkSharePage::itemsToSave() const {
    std::vector<Json> items;
    std::ranges::copy_if(contents_.items, std::back_inserter(items), [](const Json& item) {
        return textAt(item, "folder_path").trimmed().isEmpty() && !quarkFileId(item).isEmpty();
    });
    return items;
}

Task<> QuarkSharePage::save() {
    const std::vector<Json> items = itemsToSave();
    if (items.empty() || isSaving_)
        co_return;
    isSaving_ = true;
    // Clears the text about the last save, so it does not stand there during this one or after it
    // fails.
    saved_.reset();
    emit changed();
    // Runs on each way out from here, also when the sign-in is declined, so the page does not stay
    // in its saving state.
    const Finally done(this, [this] {
        isSaving_ = false;
        emit changed();
    });
    const bool isSignedIn =
        co_await isSignedInFor(QStringLiteral("转存文件需要先登录夸克网盘，请先完成登录。"));
    if (!isSignedIn)
        co_return;
    auto& notices = app<Notices>();
    try {
        const QuarkBatchSaveResult result = co_await app<QuarkDriveClient>().saveShareFiles(items);
        // With nothing saved, saved_ stays empty and a notice tells the outcome. A partial success
        // is kept, and savedText names its failures: 10 saved and 2 failed give "已转存 10 项，失败 2 项".
        if (result.savedCount < 1)
            notices.showSnackBar(result.failedCount < 1
                                     ? QStringLiteral("没有可转存的文件")
                                     : QStringLiteral("转存失败，%1 项未能转存").arg(result.failedCount));
        else
            saved_ = result;
    } catch (const Failure& failure) {
        notices.showSnackBar(QStringLiteral("转存失败: ") + failure.message());
    }
}

QString QuarkSharePage::savedText() const {
    if (!saved_)
        return {};
    const QString saved = QStringLiteral("已转存 %1 项").arg(saved_->savedCount);
    return saved_->failedCount < 1 ? saved : saved + QStringLiteral("，失败 %1 项").arg(saved_->failedCount);
}

// Empty unless the result names a folder. A path "a/b" is shown as "位置：夸克网盘 / a / b".
QString QuarkSharePage::savedPlace() const {
    return saved_ && !saved_->folderId.isEmpty()
               ? QStringLiteral("位置：夸克网盘 / ") + QString(saved_->folderPath).replace("/", " / ")
               : QString();
}

void QuarkSharePage::openSavedFolder() {
    app<Navigator>().show("QuarkDrivePage", {{"folderId", saved_->folderId}, {"title", saved_->folderName}});
}
