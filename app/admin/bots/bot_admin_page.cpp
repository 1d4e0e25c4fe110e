#include "app/admin/bots/bot_admin_page.h"

#include "app/admin/bots/bot_requests.h"
#include "app/admin/console/admin_dialogs.h"
#include "app/core/unsent_text.h"
#include "platform/text/url_text.h"

#include <QCryptographicHash>

namespace {

/// The bots of a configuration. An older one is a single bot itself; only a bot's own keys tell it from one
/// that has no bots.
std::vector<Json> botsIn(const Json& configuration) {
    if (!configuration.contains("bots")) {
        const char* const own[] = {"id", "user_id", "enabled", "aliases", "rooms", "persona"};
        if (std::ranges::any_of(own, [&](auto* key) { return configuration.contains(key); }))
            return {configuration};
    }
    std::vector<Json> bots;
    for (const Json& bot : listAt(configuration, "bots"))
        if (bot.is_object())
            bots.push_back(bot);
    return bots;
}

} // namespace

BotAdminPage::BotAdminPage() {
    connect(&bots_, &BotList::edited, this, &BotAdminPage::markDirty);
    connect(&summon_, &SummonSettings::edited, this, &BotAdminPage::markDirty);
    connect(&modelService_, &ModelService::edited, this, &BotAdminPage::markDirty);
    connect(&bots_, &BotList::changed, this, &BotAdminPage::outlookChanged);
    connect(&summon_, &SummonSettings::rulesChanged, this, &BotAdminPage::outlookChanged);
}

QString BotAdminPage::outlook() const {
    if (!summon_.isEnabled())
        return QStringLiteral("用户召唤未开启，房间内不会出现“召唤 Bot”入口。");
    if (bots_.summonableCount() == 0)
        return QStringLiteral("召唤功能已开启，但目前没有“已启用 + 允许召唤”的 Bot。");
    return QStringLiteral("召唤功能已开启，可召唤 %1 个 Bot；%2可在房间内使用。")
        .arg(bots_.summonableCount())
        .arg(summon_.accessLabel());
}

int BotAdminPage::outlookTone() const {
    return !summon_.isEnabled()           ? SnackTone::info
           : bots_.summonableCount() == 0 ? SnackTone::error
                                          : SnackTone::success;
}

void BotAdminPage::markDirty() {
    isDirty_ = holdsEdits_ = true;
    emit changed();
}

QStringList BotAdminPage::unsaved() const {
    if (!holdsEdits_)
        return {QString(), QString()};
    Json configuration = written();
    // No key lies open on this machine; the service keeps its own where none comes back.
    configuration["ai"].erase("api_key");
    return {jsonText(configuration), loaded_};
}

void BotAdminPage::setUnsaved(const QStringList& unsaved) {
    const auto configuration = parseJson(unsaved[0]);
    if (!configuration || unsaved[1] != loaded_)
        return UnsentText::tellOfNewer(app<Notices>(), false);
    applyConfig(*configuration);
    completeBots();
    markDirty();
    sayChangesAreBack(context());
}

Task<bool> BotAdminPage::mayDiscard() {
    if (!holdsEdits_)
        co_return true;
    co_return co_await app<Notices>().confirmDiscarding(QStringLiteral("Bot 配置还没有保存。"));
}

Task<> BotAdminPage::confirmLeaving() {
    if (isSaving_)
        co_return;
    const bool mayLeave = co_await mayDiscard();
    if (mayLeave)
        emit closeRequested();
}

Task<> BotAdminPage::reload() {
    if (isLoading_ || isSaving_)
        co_return;
    const bool mayLoad = co_await mayDiscard();
    if (mayLoad)
        co_await load();
}

Task<> BotAdminPage::load() {
    if (isLoading_ || isSaving_)
        co_return;
    isLoading_ = true;
    emit changed();
    const Finally over(this, [this] {
        isLoading_ = false;
        emit changed();
    });
    try {
        const Json configuration = co_await askRoomBots(context(), QString());
        if (!configuration.is_object())
            throw Failure(QStringLiteral("服务器返回的数据无法读取"));
        take(configuration);
    } catch (const Failure& failure) {
        problem_ = QStringLiteral("加载 Bot 配置失败：") + failure.message();
        if (isLoaded_)
            app<Notices>().showErrorToast(problem_);
        co_return;
    }
    isLoaded_ = true;
    co_await loadAccounts();
    // That names those who were chosen; then what was searched for is there again.
    const QString searchedText = summon_.searchedText();
    co_await searchSummonUsers(QString());
    if (!searchedText.isEmpty())
        co_await searchSummonUsers(searchedText);
}

Task<> BotAdminPage::loadAccounts() {
    try {
        const Json accounts = co_await listRoomBots(context(), QStringLiteral("/users"),
                                                    QStringLiteral("Bot 用户列表格式错误"));
        applyBotAccounts(accounts);
    } catch (const Failure& failure) {
        accountsProblem_ = QStringLiteral("Bot 用户列表暂时无法加载：") + failure.message();
    }
}

void BotAdminPage::take(const Json& configuration) {
    loaded_ = QCryptographicHash::hash(jsonBytes(configuration), QCryptographicHash::Sha256).toHex();
    applyConfig(configuration);
}

Json BotAdminPage::written() const {
    return {{"ai", modelService_.written()}, {"summon", summon_.written()}, {"bots", bots_.written()}};
}

void BotAdminPage::applyConfig(const Json& configuration) {
    const std::vector<Json> bots = botsIn(configuration);
    const Json& shared = valueAt(configuration, "ai");
    modelService_.read(shared.is_object() || bots.empty() ? objectAt(configuration, "ai")
                                                          : objectAt(bots.front(), "ai"));
    summon_.read(objectAt(configuration, "summon"));
    bots_.read(bots);
    isDirty_ = holdsEdits_ = false;
    emit changed();
}

void BotAdminPage::applyBotAccounts(const Json& accounts) {
    const bool heldEdits = holdsEdits_;
    accounts_.show(accounts);
    completeBots();
    // That was not the person.
    holdsEdits_ = heldEdits;
    accountsProblem_.clear();
    emit changed();
}

void BotAdminPage::completeBots() {
    for (const BotAccount& account : accounts_.all())
        if (!bots_.hasAccount(account.id))
            bots_.add(account.id);
}

Task<> BotAdminPage::searchSummonUsers(QString text) {
    const QString wanted = text.trimmed();
    try {
        const Json users = co_await searches_(
            listRoomBots(context(), QStringLiteral("/summon-users?search=") + queryComponent(wanted),
                         QStringLiteral("可召唤用户列表格式错误")));
        summon_.showFound(wanted, users);
        searchProblem_.clear();
    } catch (const Failure& failure) {
        searchProblem_ = QStringLiteral("可召唤用户暂时无法加载：") + failure.message();
    }
    emit changed();
}

bool BotAdminPage::checkFields() {
    std::vector<FormField*> fields;
    summon_.stay()->addTo(fields);
    for (BotEditor* bot : bots_.all()) {
        fields.push_back(bot->account());
        bot->limits()->addTo(fields);
    }
    modelService_.limits()->addTo(fields);
    return FormField::checkAll(fields);
}

Task<> BotAdminPage::save() {
    if (isLoading_ || isSaving_ || !isLoaded_ || !checkFields())
        co_return;
    auto& notices = app<Notices>();
    bots_.completeIds();
    if (const QString problem = bots_.problem(); !problem.isEmpty())
        co_return notices.showErrorToast(problem);
    notices.dismissComplaint();
    isSaving_ = true;
    emit changed();
    const Finally over(this, [this] {
        isSaving_ = false;
        emit changed();
    });
    try {
        const Json stored = co_await askRoomBots(context(), QString(), QStringLiteral("POST"), written());
        if (valueAt(stored, "bots").is_array())
            take(stored);
        isDirty_ = holdsEdits_ = false;
        notices.showSnackBar(QStringLiteral("Bot 配置已保存，约 10 秒内生效"));
    } catch (const Failure& failure) {
        notices.showErrorToast(QStringLiteral("保存 Bot 配置失败：") + failure.message());
    }
}

Task<> BotAdminPage::createBotAccount() {
    const QVariant answer = co_await app<Navigator>().open(QStringLiteral("BotAccountSheet"));
    const std::optional<BotAccount> account = BotAccounts::accountIn(variantToJson(answer));
    if (!account) {
        // It may be there all the same.
        if (answer.isValid())
            co_await loadAccounts();
        co_return;
    }
    accounts_.add(*account);
    if (!bots_.hasAccount(account->id)) {
        BotEditor* bot = bots_.add(account->id);
        emit bot->account()->focusWanted();
    }
    markDirty();
    app<Notices>().showSnackBar(
        QStringLiteral("Bot 用户「%1」已创建，请完成配置后保存。").arg(account->username));
}

Task<> BotAdminPage::deleteBot(QPointer<BotEditor> bot) {
    const bool isSure = co_await app<Notices>().confirmDeleting(
        QStringLiteral("删除这个 Bot？"), QStringLiteral("删除后保存，Bot「%1」将停止运行。").arg(bot->id()));
    if (isSure && bot)
        bots_.remove(bot);
}
