#include "app/admin/bots/summon_settings.h"

#include "platform/text/text_form.h"

namespace {

/// The numbers among them, without repeats.
std::vector<qint64> idsIn(const Json& list) {
    std::vector<qint64> ids;
    for (const Json& value : list) {
        bool isNumber = false;
        const qint64 id = textForm(value).toLongLong(&isNumber);
        if (isNumber && std::ranges::find(ids, id) == ids.end())
            ids.push_back(id);
    }
    return ids;
}

} // namespace

SummonSettings::SummonSettings() {
    connect(this, &SummonSettings::rulesChanged, this, &SummonSettings::edited);
    connect(&stay_, &NumberSection::edited, this, &SummonSettings::edited);
}

QString SummonSettings::accessLabel() const {
    return isForAll() ? QStringLiteral("全体用户") : QStringLiteral("指定用户");
}

QString SummonSettings::accessNote() const {
    return isForAll() ? QStringLiteral("所有进入房间的用户都可以召唤 Bot。")
                      : QStringLiteral("只有下方选择的用户可以召唤 Bot。");
}

void SummonSettings::toggle(qint64 userId) {
    if (std::erase(userIds_, userId) == 0)
        userIds_.push_back(userId);
    showUsers();
    emit edited();
}

void SummonSettings::showFound(const QString& searchedText, const Json& users) {
    searchedText_ = searchedText;
    Json ids = Json::array();
    for (const Json& user : users)
        ids.push_back(valueAt(user, "id"));
    foundIds_ = idsIn(ids);
    for (const Json& user : users)
        names_[intAt(user, "id")] = textForm(valueAt(user, "username")).trimmed();
    showUsers();
    emit searched();
}

void SummonSettings::showUsers() {
    std::vector<SummonUser> chosen;
    for (const qint64 id : userIds_) {
        const QString name = names_.value(id, QStringLiteral("用户 %1").arg(id));
        chosen.push_back({id, name.isEmpty() ? QStringLiteral("已选用户") : name, true});
    }
    std::vector<SummonUser> found;
    for (const qint64 id : foundIds_) {
        const QString name = names_.value(id);
        found.push_back({id, name.isEmpty() ? QStringLiteral("用户") : name,
                         std::ranges::find(userIds_, id) != userIds_.end()});
    }
    chosen_.show(std::move(chosen));
    found_.show(std::move(found));
}

void SummonSettings::read(const Json& record) {
    isEnabled_ = flagAt(record, "enabled");
    const bool isForAll = textAt(record, "access_mode").trimmed().toLower() == u"all";
    accessMode_ = isForAll ? QStringLiteral("all") : QStringLiteral("allowlist");
    userIds_ = idsIn(listAt(record, "user_ids"));
    stay_.read(record);
    showUsers();
    emit rulesChanged();
}

Json SummonSettings::written() const {
    std::vector<qint64> ids = userIds_;
    std::ranges::sort(ids);
    Json record{{"enabled", isEnabled_}, {"access_mode", accessMode_}, {"user_ids", ids}};
    stay_.write(record);
    return record;
}
