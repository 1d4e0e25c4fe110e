#include "app/sources/quark/pages/quark_subtitle_picker.h"

#include "app/core/notices.h"
#include "app/sources/quark/quark_drive_client.h"
#include "platform/text/amount_text.h"
#include "platform/text/log.h"
#include "platform/text/natural_order.h"
#include "platform/text/regex_text.h"

namespace {

const QString pathKey = QStringLiteral("quark_subtitle_last_dir_path");
const QStringList subtitleTypes{"srt", "ass", "ssa", "vtt", "sub", "scc", "stl", "ttml"};

/// What is left of a name without its type, its release's notes and what stands between words.
QString normalizeSubtitleName(const QString& name) {
    static const QRegularExpression notes(
        R"([.\-_\s]*(1080p|720p|2160p|4k|bluray|web-?dl|hdtv|x264|x265|hevc))");
    static const QRegularExpression between = browserRegex(R"([\s.\-_\[\]\(\)])");
    QString text = name.toLower().trimmed();
    if (const qsizetype dot = text.lastIndexOf('.'); dot >= 0)
        text.truncate(dot);
    return text.remove(notes).remove(between);
}

QString formatSubtitleFileSize(qint64 bytes) {
    constexpr qint64 giga = 1 << 30;
    return bytes > 0 ? sizeText(double(bytes), {bytes < giga ? 1 : 2, 9, false}) : QString();
}

} // namespace

std::vector<SubtitleRow> subtitleRowsOf(const std::vector<Json>& entries, const QString& videoTitle,
                                        bool showsAll) {
    const QString film = normalizeSubtitleName(videoTitle);
    std::vector<SubtitleRow> rows;
    for (const Json& entry : entries) {
        SubtitleRow row{
            .fid = quarkFileId(entry), .name = quarkFileName(entry), .isFolder = isQuarkFolder(entry)};
        const QString type = quarkNameExtension(row.name);
        row.isSubtitle = !row.isFolder && subtitleTypes.contains(type);
        if (!row.isFolder && !row.isSubtitle && !showsAll)
            continue;
        row.isMatch = !row.isFolder && !film.isEmpty() && normalizeSubtitleName(row.name).startsWith(film);
        if (!row.isFolder) {
            QStringList notes{row.isMatch ? QStringLiteral("与视频同名") : QString(), type.toUpper(),
                              formatSubtitleFileSize(intAt(entry, "size"))};
            notes.removeAll(QString());
            row.note = notes.join(QStringLiteral(" · "));
        }
        rows.push_back(std::move(row));
    }
    const auto rank = [](const SubtitleRow& row) { return row.isFolder ? 0 : row.isMatch ? 1 : 2; };
    std::stable_sort(rows.begin(), rows.end(), [&rank](const SubtitleRow& one, const SubtitleRow& other) {
        return rank(one) == rank(other) ? naturalCompare(one.name, other.name) < 0 : rank(one) < rank(other);
    });
    return rows;
}

void QuarkSubtitlePicker::opened() {
    const Step root{"0", QStringLiteral("根目录")};
    const QString start = startFolderId_.trimmed();
    path_ = {root};
    if (!start.isEmpty() && start != QLatin1String("0")) {
        const std::vector<Step> saved = savedPath();
        const auto known =
            std::find_if(saved.begin(), saved.end(), [&start](const Step& step) { return step.id == start; });
        if (known != saved.end())
            path_.assign(saved.begin(), known + 1);
        else
            path_.push_back(
                {start, startFolderName_.isEmpty() ? QStringLiteral("当前目录") : startFolderName_});
    }
    loadFolder();
}

/// The way to the folder that was looked through last; empty when it does not begin at the root.
std::vector<QuarkSubtitlePicker::Step> QuarkSubtitlePicker::savedPath() const {
    const Json saved = app<Preferences>().record(pathKey).value_or(Json());
    std::vector<Step> path;
    if (saved.is_array())
        for (const Json& step : saved)
            if (valueAt(step, "id").is_string() && valueAt(step, "name").is_string())
                path.push_back({textAt(step, "id"), textAt(step, "name")});
    return path.empty() || path.front().id != QLatin1String("0") ? std::vector<Step>() : path;
}

void QuarkSubtitlePicker::savePath() {
    Json path = Json::array();
    for (const Step& step : path_)
        path.push_back({{"id", step.id}, {"name", step.name}});
    app<Preferences>().setRecord(pathKey, path);
}

QStringList QuarkSubtitlePicker::path() const {
    QStringList names;
    for (const Step& step : path_)
        names.append(step.name);
    return names;
}

Task<> QuarkSubtitlePicker::loadFolder() {
    isLoading_ = true;
    problem_.clear();
    emit changed();
    bool needsSignIn = false;
    try {
        entries_ = co_await newest_(app<QuarkDriveClient>().listFolder(path_.back().id));
        savePath();
    } catch (const QuarkFailure& failure) {
        logLine(QStringLiteral("加载字幕目录失败: ") + failure.message());
        needsSignIn = failure.kind() == QuarkFailure::Kind::signInNeeded;
        problem_ = QStringLiteral("加载目录失败，可能需要重新登录");
        entries_.clear();
    }
    isLoading_ = false;
    applyFilter();
    emit changed();
    if (needsSignIn)
        co_await signIn();
}

Task<> QuarkSubtitlePicker::signIn() {
    const QVariant answer = co_await app<Navigator>().open("QuarkLoginPage");
    if (answer.toBool())
        co_await loadFolder();
    else
        emit closeRequested({});
}

void QuarkSubtitlePicker::applyFilter() {
    rows_.clear();
    for (const SubtitleRow& row : subtitleRowsOf(entries_, videoTitle_, showsAllFiles_))
        rows_.append(QVariant::fromValue(row));
    emit rowsChanged();
}

void QuarkSubtitlePicker::toggleShowAll() {
    showsAllFiles_ = !showsAllFiles_;
    applyFilter();
    emit changed();
}

void QuarkSubtitlePicker::goToCrumb(int index) {
    if (index < 0 || index >= int(path_.size()))
        return;
    path_.resize(size_t(index) + 1);
    loadFolder();
}

void QuarkSubtitlePicker::choose(int index) {
    if (index < 0 || index >= rows_.size())
        return;
    const auto row = rows_[index].value<SubtitleRow>();
    if (row.isFolder) {
        path_.push_back({row.fid, row.name.isEmpty() ? QStringLiteral("目录") : row.name});
        loadFolder();
    } else if (row.isSubtitle) {
        pick(row);
    } else {
        app<Notices>().showInfoToast(QStringLiteral("请选择字幕文件（.%1）").arg(subtitleTypes.join(" / .")));
    }
}

Task<> QuarkSubtitlePicker::pick(SubtitleRow row) {
    if (isResolving_)
        co_return;
    isResolving_ = true;
    emit changed();
    try {
        auto& drive = app<QuarkDriveClient>();
        const QString url = co_await drive.directDownloadUrl(row.fid);
        const HttpHeaders allowed = drive.mediaHeaders(url);
        const Json headers{{"Cookie", allowed.value("Cookie")},
                           {"Referer", allowed.value("Referer")},
                           {"User-Agent", "VanteloPlayer/1.0"}};
        emit closeRequested(QVariantMap{{"url", url},
                                        {"title", row.name.isEmpty() ? QStringLiteral("字幕") : row.name},
                                        {"fid", row.fid},
                                        {"headers", jsonText(headers)}});
    } catch (const Failure& failure) {
        logLine(QStringLiteral("选择字幕失败: ") + failure.message());
        app<Notices>().showErrorToast(QStringLiteral("获取字幕直链失败，请重试"));
        isResolving_ = false;
        emit changed();
    }
}
