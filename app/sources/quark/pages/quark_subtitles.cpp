#include "app/sources/quark/pages/quark_subtitles.h"

#include "app/sources/quark/matching_subtitles.h"
#include "app/sources/quark/quark_drive_client.h"
#include "platform/async/in_parallel.h"
#include "platform/preferences/preferences.h"
#include "platform/text/log.h"

namespace {

QString pickKey(const QString& fileId) { return QStringLiteral("quark_subtitle_pick_") + fileId; }

Json entryOf(const QString& url, const QString& name, const QString& fid) {
    return {{"url", url}, {"name", name}, {"fid", fid}, {"type", quarkNameExtension(name)}};
}

} // namespace

void QuarkSubtitles::start(const QString& fileId, const QVariantList& found) {
    fileId_ = fileId;
    entries_ = variantToJson(found);
    emit changed();
}

Task<> QuarkSubtitles::findBeside(QString folderId, milliseconds latest) {
    auto& clock = context_.get<Clock>();
    const Task<std::vector<QuarkEntry>> listing = subtitlesIn(folderId);
    const bool isListed = co_await doneWithin(clock, listing, latest - clock.elapsed());
    if (!isListed)
        co_return;
    const std::vector<QuarkEntry> subtitles = co_await listing;
    const auto fetch = [this, latest](QuarkEntry subtitle) { return entryFor(subtitle, latest); };
    const std::vector<Json> found = co_await inParallel(4, subtitles, fetch);
    for (const Json& entry : found)
        if (!entry.is_null())
            entries_.push_back(entry);
    emit changed();
}

Task<std::vector<QuarkEntry>> QuarkSubtitles::subtitlesIn(QString folderId) {
    auto& drive = context_.get<QuarkDriveClient>();
    std::vector<QuarkEntry> files;
    try {
        if (folderId.isEmpty()) {
            const Json film = co_await drive.fileInfo(fileId_);
            folderId = textAt(film, "pdir_fid", QStringLiteral("0"));
        }
        const std::vector<Json> entries = co_await drive.listFolder(folderId);
        for (const Json& entry : entries)
            files.emplace_back(entry);
    } catch (const Failure& failure) {
        logLine(QStringLiteral("查找字幕失败: ") + failure.message());
    }
    const auto film = std::ranges::find(files, fileId_, &QuarkEntry::fid);
    co_return film == files.end() ? std::vector<QuarkEntry>()
                                  : findMatchingSubtitles(*film, subtitlesAmong(files));
}

Task<Json> QuarkSubtitles::entryFor(QuarkEntry subtitle, milliseconds latest) {
    try {
        const QString url = co_await subtitleLink(context_.get<QuarkDriveClient>(), context_.get<Clock>(),
                                                  subtitle.fid(), latest);
        co_return entryOf(url, subtitle.name(), subtitle.fid());
    } catch (const Failure& failure) {
        logLine(QStringLiteral("获取字幕直链失败: %1 (%2)").arg(subtitle.name(), failure.message()));
    }
    co_return Json();
}

Task<> QuarkSubtitles::restorePick(milliseconds latest) {
    const Json pick = context_.get<Preferences>().record(pickKey(fileId_)).value_or(Json());
    const QString fid = textAt(pick, "fid");
    if (fid.isEmpty())
        co_return;
    const auto known = std::find_if(entries_.begin(), entries_.end(),
                                    [&fid](const Json& entry) { return textAt(entry, "fid") == fid; });
    Json chosen;
    if (known != entries_.end()) {
        chosen = *known;
    } else {
        try {
            const QString url =
                co_await subtitleLink(context_.get<QuarkDriveClient>(), context_.get<Clock>(), fid, latest);
            chosen = entryOf(url, textAt(pick, "name", QStringLiteral("上次选择的字幕")), fid);
        } catch (const Failure& failure) {
            logLine(QStringLiteral("上次选择的字幕已不可用，忽略: %1, %2").arg(fid, failure.message()));
            co_return;
        }
    }
    putFirst(chosen);
}

void QuarkSubtitles::putFirst(const Json& chosen) {
    Json entries = Json::array({chosen});
    for (const Json& entry : entries_)
        if (textAt(entry, "fid") != textAt(chosen, "fid"))
            entries.push_back(entry);
    entries_ = std::move(entries);
    current_ = 0;
    emit changed();
}

void QuarkSubtitles::choose(int index) {
    if (index < 0 || index >= int(entries_.size()))
        return;
    current_ = index;
    remember(entries_[size_t(index)]);
    emit changed();
}

void QuarkSubtitles::add(const QVariantMap& picked) {
    const Json entry =
        entryOf(picked["url"].toString(), picked["title"].toString(), picked["fid"].toString());
    putFirst(entry);
    remember(entry);
}

void QuarkSubtitles::remember(const Json& entry) {
    if (const QString fid = textAt(entry, "fid"); !fid.isEmpty())
        context_.get<Preferences>().setRecord(pickKey(fileId_),
                                              {{"fid", fid}, {"name", textAt(entry, "name")}});
}

QString QuarkSubtitles::currentText(const char* key) const {
    return current_ < int(entries_.size()) ? textAt(entries_[size_t(current_)], key) : QString();
}

QVariantMap QuarkSubtitles::playerSubtitle(const Json& entry) const {
    const QString url = textAt(entry, "url");
    Json headers = Json::object();
    for (const auto& [name, value] : context_.get<QuarkDriveClient>().mediaHeaders(url))
        headers[name.toStdString()] = value;
    return {{"url", url},
            {"title", textAt(entry, "name", QStringLiteral("字幕"))},
            {"fid", textAt(entry, "fid")},
            {"language", "zh"},
            {"headers", jsonText(headers)}};
}

Json QuarkSubtitles::inPlayersOrder() const {
    Json ordered = entries_;
    if (current_ < int(ordered.size()))
        std::rotate(ordered.begin() + current_, ordered.begin() + current_ + 1, ordered.end());
    return ordered;
}

QVariantList QuarkSubtitles::forPlayer() const {
    QVariantList list;
    for (const Json& entry : inPlayersOrder())
        if (!textAt(entry, "url").isEmpty())
            list.append(playerSubtitle(entry));
    return list;
}
