/*
 * Edits the shared configuration beside a second copy of what was last loaded. take() makes both
 * copies equal; write() changes configuration_->main and notes the path, and changes() compares
 * the noted paths with loaded_. Saving hands over just those differences and takes the merged
 * result as the new starting point. The check-in points bypass this: setPoints() sends them
 * itself, each number queued behind the one before. isBusy_ keeps loading and saving apart, and
 * revision_ makes QML read its paths again.
 */
#include "app/admin/configuration/admin_app_config_page.h"

#include "app/admin/console/admin_dialogs.h"
#include "app/core/json_path.h"
#include "app/core/unsent_text.h"
#include "platform/text/log.h"

namespace {

struct Feature {
    const char* label;
    // The Android path cannot be derived from the iOS one: some stand directly under features,
    // others under features.android, so both are written out.
    const char* android;
    const char* ios;
    bool byDefault = true;
};

// clang-format off
constexpr Feature allFeatures[] = {
    {"资源大厅", "features.resource_hall", "features.ios.resource_hall", false},
    {"视频解析", "features.video_parser", "features.ios.video_parser"},
    {"哔哩哔哩解析", "features.bilibili_parser", "features.ios.bilibili_parser"},
    {"网盘搜索", "features.pan_search", "features.ios.pan_search"},
    {"视频播放", "features.video", "features.ios.video"},
    {"房间功能", "features.room", "features.ios.room"},
    {"语音通话（测试）", "features.android.voice_call", "features.ios.voice_call", false},
    {"公开房间", "features.android.public_rooms", "features.ios.public_rooms"},
    {"影片推荐页", "features.user_reviews", "features.ios.user_reviews"},
    {"Emby媒体库", "features.emby", "features.ios.emby"},
    {"通用爬虫", "features.universal_spider", "features.ios.universal_spider"},
    {"动漫搜索", "features.anime_search", "features.ios.anime_search"},
    {"直播解析", "features.live_parser", "features.ios.live_parser"},
    {"验证码登录", "features.code_login", "features.ios.code_login"},
    {"社交功能", "features.social", "features.ios.social"},
    {"个人资料", "features.profile", "features.ios.profile"},
    {"年度报告", "features.android.annual_report", "features.ios.annual_report", false},
    {"广告显示", "features.android.ads_enabled", "features.ios.ads_enabled"},
};
// clang-format on

const QString playlistPath = QStringLiteral("starter_playlist");

// Whole and fractional numbers are different types to the Json library, so a stored 10 would not
// match a default of 10.0 by type alone.
bool isSameKind(const Json& left, const Json& right) {
    return left.type() == right.type() || (left.is_number() && right.is_number());
}

} // namespace

QVariantList AdminAppConfigPage::features() const {
    QVariantList rows;
    for (const Feature& feature : allFeatures)
        rows.append(QVariantMap{{"label", feature.label},
                                {"android", feature.android},
                                {"ios", feature.ios},
                                {"byDefault", feature.byDefault}});
    return rows;
}

// stateChanged also announces isLoaded, so loadConfig() has to fill configuration_ before its
// guard calls this with false.
void AdminAppConfigPage::setBusy(bool isBusy, bool isSaving) {
    isBusy_ = isBusy;
    isSaving_ = isSaving;
    emit stateChanged();
}

Task<> AdminAppConfigPage::loadConfig() {
    if (isBusy_)
        co_return;
    setBusy(true);
    const Finally done(this, [this] { setBusy(false); });
    // A number of points still on its way must arrive first, or the load could bring back the
    // older one in place of what was entered here.
    if (latestPoints_)
        co_await *latestPoints_;
    try {
        // A failed load throws before the assignment, so an earlier configuration and its edits
        // remain; after a failed first load the page stays unloaded.
        configuration_ = co_await loadConfiguration(context());
        werePointsRefused_ = false;
        take(configuration_->main);
    } catch (const Failure& failure) {
        app<Notices>().showErrorToast(QStringLiteral("加载配置失败: ") + failure.message());
    }
}

Task<> AdminAppConfigPage::saveConfig() {
    if (isBusy_ || !isLoaded())
        co_return;
    setBusy(true, true);
    const Finally done(this, [this] { setBusy(false); });
    std::optional<Json> saved = co_await saveConfiguration(context(), changes());
    if (!saved)
        co_return;
    take(std::move(*saved));
    if (werePointsRefused_)
        sendPoints();
}

// main comes by value because loadConfig() passes configuration_->main itself. With both copies
// equal and no path noted, changes() is empty until the next write().
void AdminAppConfigPage::take(Json main) {
    configuration_->main = main;
    loaded_ = std::move(main);
    written_.clear();
    ++revision_;
    emit edited();
}

QString AdminAppConfigPage::unsaved() const {
    Json unsaved;
    // Keeps the old value beside the new one, so that setUnsaved() can tell whether the service's
    // value has moved on: turning features.room off gives "value" false and "before" true under
    // the key "features.room".
    for (const auto& [path, value] : changes())
        unsaved[path.toStdString()] = {{"value", value}, {"before", valueAtPath(loaded_, path)}};
    return unsaved.empty() ? QString() : jsonText(unsaved);
}

// Text that cannot be parsed restores nothing, as a null Json has no items. The configuration must
// be loaded, since write() ignores edits until then.
void AdminAppConfigPage::setUnsaved(const QString& unsaved) {
    const Json edits = parseJson(unsaved).value_or(Json());
    bool isAnyNewer = false;
    for (const auto& [key, edit] : edits.items()) {
        const QString path = QString::fromStdString(key);
        const Json& now = valueAtPath(loaded_, path);
        // Older versions kept the value alone, which is never an object.
        const Json& value = edit.is_object() ? valueAt(edit, "value") : edit;
        const Json& before = edit.is_object() ? valueAt(edit, "before") : now;
        // An edit returns only where the value it replaced still stands. Otherwise the service's
        // value wins, and counts as newer only if it differs from the edit too; if the two are
        // equal, nothing was lost.
        if (before == now)
            write(path, value);
        else
            isAnyNewer = isAnyNewer || value != now;
    }
    if (isAnyNewer)
        UnsentText::tellOfNewer(app<Notices>(), holdsEdits());
    else if (holdsEdits())
        sayChangesAreBack(context());
}

// A value set back to what was loaded drops out, although its path stays in written_. Without a
// configuration written_ is empty, so configuration_ is not dereferenced.
std::map<QString, Json> AdminAppConfigPage::changes() const {
    std::map<QString, Json> changes;
    for (const QString& path : written_)
        if (const Json& value = valueAtPath(configuration_->main, path); value != valueAtPath(loaded_, path))
            changes[path] = value;
    return changes;
}

Task<bool> AdminAppConfigPage::mayDiscard() {
    // What is being saved goes on without the page.
    co_return isSaving_ || !holdsEdits() ||
        co_await app<Notices>().confirmDiscarding(QStringLiteral("应用配置还没有保存。"));
}

Task<> AdminAppConfigPage::confirmReloading() {
    const bool mayLoad = co_await mayDiscard();
    if (mayLoad)
        co_await loadConfig();
}

Task<> AdminAppConfigPage::confirmLeaving() {
    const bool mayLeave = co_await mayDiscard();
    if (mayLeave)
        emit closeRequested();
}

// The default also decides which type is accepted: with true as the default, a stored "normal" or
// null gives true.
QVariant AdminAppConfigPage::readPath(const QString& path, const QVariant& byDefault) const {
    if (!isLoaded())
        return byDefault;
    const Json& stored = valueAtPath(configuration_->main, path);
    return isSameKind(stored, variantToJson(byDefault)) ? jsonToVariant(stored) : byDefault;
}

void AdminAppConfigPage::writePath(const QString& path, const QVariant& value) {
    const Json written = variantToJson(value);
    // All numbers here are whole, but QML does not tell them from others.
    write(path, written.is_number_float() ? Json(qint64(written.get<double>())) : written);
}

void AdminAppConfigPage::write(const QString& path, Json value) {
    if (!isLoaded())
        return;
    logLine(QStringLiteral("更新配置: ") + path);
    setAtPath(configuration_->main, path, std::move(value));
    written_.insert(path);
    ++revision_;
    emit edited();
}

QString AdminAppConfigPage::promotion() const {
    // Two reads tell a boolean from text. A stored false gives "hidden"; "normal" is no boolean,
    // so the first read yields true and the second the text; a stored true passes the first read
    // and falls back to "highlight" in the second.
    const QVariant stored = readPath(QStringLiteral("features.promotion"), true);
    if (!stored.toBool())
        return QStringLiteral("hidden");
    return readPath(QStringLiteral("features.promotion"), QStringLiteral("highlight")).toString();
}

void AdminAppConfigPage::setPoints(int points) {
    if (!isLoaded() || (points == configuration_->pointsPerCheckIn && !werePointsRefused_))
        return;
    configuration_->pointsPerCheckIn = points;
    emit edited();
    sendPoints();
}

Task<> AdminAppConfigPage::sendPoints() {
    werePointsRefused_ = false;
    latestPoints_ = savePoints(context(), latestPoints_, configuration_->pointsPerCheckIn);
    // setPoints() may replace latestPoints_ during the wait, so the task being awaited is held in
    // a copy of its own.
    const Task<bool> sent = *latestPoints_;
    const bool isAccepted = co_await sent;
    werePointsRefused_ = !isAccepted;
}

Task<> AdminAppConfigPage::setMaintenance(bool isOn) {
    if (isOn) {
        Notices::Question question{
            .title = QStringLiteral("启用维护模式"),
            .message =
                QStringLiteral("启用维护模式将导致所有用户无法正常使用应用。\n\n确定要启用维护模式吗？"),
            .confirmLabel = QStringLiteral("确认启用"),
            .cancelLabel = QStringLiteral("取消"),
            .isDestructive = true};
        const bool isSure = co_await app<Notices>().confirm(std::move(question));
        if (!isSure)
            co_return;
    }
    write(QStringLiteral("maintenance_mode"), isOn);
}

// Indexes count these entries, not the stored items: of a list with one object and the number 7,
// only index 0 exists.
Json AdminAppConfigPage::starterEntries() const {
    Json entries = Json::array();
    if (isLoaded())
        for (const Json& entry : listAt(configuration_->main, playlistPath.toUtf8()))
            if (entry.is_object())
                entries.push_back(entry);
    return entries;
}

QVariantList AdminAppConfigPage::starters() const { return jsonToVariant(starterEntries()).toList(); }

void AdminAppConfigPage::removeStarter(int index) {
    Json entries = starterEntries();
    if (index >= 0 && size_t(index) < entries.size())
        entries.erase(size_t(index));
    write(playlistPath, std::move(entries));
}

Task<> AdminAppConfigPage::editStarterEntry(int index) {
    Json entries = starterEntries();
    const bool isNew = index < 0 || size_t(index) >= entries.size();
    Json entry = isNew ? Json::object() : entries[size_t(index)];
    const QVariantMap arguments{{"entry", jsonToVariant(entry)}, {"isNew", isNew}};
    const QVariant answer = co_await app<Navigator>().open(QStringLiteral("StarterEntrySheet"), arguments);
    const Json entered = variantToJson(answer);
    if (!entered.is_object())
        co_return;
    // Only these four are set, so other members of an existing entry, such as minutes, survive an
    // edit.
    for (const char* member : {"name", "desc", "url", "cover"})
        entry[member] = textAt(entered, member);
    if (isNew)
        entries.push_back(std::move(entry));
    else
        entries[size_t(index)] = std::move(entry);
    write(playlistPath, std::move(entries));
}
